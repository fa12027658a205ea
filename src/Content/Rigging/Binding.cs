using System.Numerics;
using static System.MathF;

namespace Content.Rigging;

/// <summary>Returns the bones that move a point of the body, and their weights. The point is given in the rest pose.</summary>
public delegate Influences Binding(Vector3 point);

/// <summary>Ways to bind a mesh to a skeleton. All depend on place alone, so layers of clothing move as one.</summary>
public static class Bindings
{
    /// <summary>Binds all points to one bone.</summary>
    public static Binding Rigid(Bone bone) => _ => Influences.Only(bone);

    /// <summary>
    /// Binds each point to all bones whose flesh is about as near as the nearest one's, which gives a smooth bend at each joint.
    /// </summary>
    public static Binding Skin(Skeleton skeleton, params Bone[] bones)
    {
        var chosen = bones.Length > 0 ? bones : Enum.GetValues<Bone>();
        // Metres further away than the nearest bone at which others have no more weight.
        var falloff = .035f * skeleton.Scale;
        return point =>
        {
            Span<float> depths = stackalloc float[Skeleton.Bones];
            var nearest = float.MaxValue;
            foreach (var bone in chosen)
            {
                var distance = ToSegment(point, skeleton[bone], skeleton.End(bone));
                // Points below the ankle belong to the foot, so that soles stay flat.
                if (bone is not (Bone.LeftFoot or Bone.LeftToeBase or Bone.RightFoot or Bone.RightToeBase)) distance += 2
                    * Max(0, skeleton[Bone.LeftFoot].Y - point.Y);
                depths[(int)bone] = Max(0, distance - Flesh.Of(skeleton, bone));
                nearest = Min(nearest, depths[(int)bone]);
            }
            Span<float> weights = stackalloc float[Skeleton.Bones];
            foreach (var bone in chosen)
            {
                var closeness = Max(0, 1 - (depths[(int)bone] - nearest) / falloff);
                weights[(int)bone] = closeness * closeness;
            }
            return Influences.Strongest(weights);
        };
    }

    /// <summary>Binds head and neck: the face turns as one, and only the neck below the jaw bends.</summary>
    public static Binding Neck(Skeleton skeleton)
    {
        float low = skeleton.End(Bone.Spine02).Y - .02f * skeleton.Scale, high = skeleton[Bone.Head].Y - .03f * skeleton.Scale;
        return point =>
        {
            var head = Math.Clamp((point.Y - low) / (high - low), 0, 1);
            Span<float> weights = stackalloc float[Skeleton.Bones];
            weights[(int)Bone.Head] = head;
            weights[(int)Bone.Spine02] = 1 - head;
            return Influences.Strongest(weights);
        };
    }

    /// <summary>Binds a lock of hair or the point of a hood: its root follows the bone, its end the link.</summary>
    /// <param name="down">Returns how far down the lock a point lies, from 0 to 1.</param>
    public static Binding Lock(Bone root, int link, Func<Vector3, float> down) => point =>
    {
        var linkShare = Math.Clamp(down(point) * 1.6f, 0, 1);
        Span<float> weights = stackalloc float[link + 1];
        weights[(int)root] = 1 - linkShare;
        weights[link] = linkShare;
        return Influences.Strongest(weights);
    };

    /// <summary>Binds a ribbon to a strand of several links, each of which carries its own part.</summary>
    /// <param name="first">Number of the strand's first bone.</param>
    public static Binding Lock(Bone root, int first, int links, Func<Vector3, float> down) => point =>
    {
        Span<float> weights = stackalloc float[first + links];
        var (joint, below) = Bend(down(point), links);
        weights[joint == 0 ? (int)root : first + joint - 1] += 1 - below;
        weights[first + Math.Min(joint, links - 1)] += below;
        return Influences.Strongest(weights);
    };

    /// <summary>Binds cloth to a row of strands, and to the bone that it is sewn to.</summary>
    /// <param name="first">Number of the first strand's first bone.</param>
    /// <param name="place">Returns how far across the row a point lies, counted in strands, and how far down them, from 0 to 1.</param>
    public static Binding Curtain(
        Bone root, int first, int strands, int links, Func<Vector3, (float Across, float Down)> place) => point =>
    {
        var (across, down) = place(point);
        across = Math.Clamp(across, 0, strands - 1);
        int leftStrand = Math.Min((int)across, strands - 2), count = first + strands * links;
        var rightShare = across - leftStrand;
        var (joint, below) = Bend(down, links);
        Span<float> weights = stackalloc float[count];
        Add(weights, joint - 1, 1 - below);
        Add(weights, Math.Min(joint, links - 1), below);
        return Influences.Strongest(weights);

        void Add(Span<float> to, int link, float share)
        {
            if (link < 0) to[(int)root] += share;
            else
            {
                to[first + leftStrand * links + link] += share * (1 - rightShare);
                to[first + (leftStrand + 1) * links + link] += share * rightShare;
            }
        }
    };

    /// <summary>
    /// Returns the joint nearest to a place on a strand, and the share of the weight that the link below that joint has. Each link carries
    /// its own cloth. Only around a joint two links share it, so that it bends without a crease.
    /// </summary>
    private static (int Joint, float Below) Bend(float down, int links)
    {
        var depth = Math.Clamp(down, 0, 1) * links;
        var joint = (int)Round(depth);
        // Lengths over which the weight passes on, in links. It is shorter where the strand is sewn on.
        var passage = joint == 0 ? .2f : .7f;
        return (joint, joint == links ? 0 : Math.Clamp(.5f + (depth - joint) / passage, 0, 1));
    }

    /// <summary>Returns the distance from a point to the line between two others.</summary>
    private static float ToSegment(Vector3 point, Vector3 from, Vector3 to)
    {
        var axis = to - from;
        var along = Math.Clamp(Vector3.Dot(point - from, axis) / axis.LengthSquared(), 0, 1);
        return Vector3.Distance(point, from + axis * along);
    }
}
