using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Content.Bodies;
using Content.Bodies.Parts;
using Content.Rigging;
using Engine;
using Engine.Animation;
using Engine.Graphics;

namespace Content.Armies.BakedPoses;

/// <summary>
/// Plays each act of a body once, with its swinging cloth, and stores where each vertex was. In a battle a body then needs only the row
/// of its pose.
/// </summary>
public static class PoseBaker
{
    /// <summary>Rounds of a gait after which cloth swings evenly.</summary>
    private const int WarmUpRounds = 3;

    /// <summary>Frames for which cloth comes to rest before an act that doesn't repeat.</summary>
    private const int WarmUpFrames = 20;

    public static BakedBody[] Bake(IReadOnlyList<BodyToBake> bodies)
    {
        var baked = new BakedBody[bodies.Count];
        AllCores.For(0, baked.Length, i =>
        {
            var body = bodies[i];
            baked[i] = DiskCache.Get(() => Bake(body), compress: false);
        });
        return baked;
    }

    private static BakedBody Bake(BodyToBake body)
    {
        var fullDetail = BodySimplifier.Gather(body.Plan(), body.Triangles);
        var restingSkeleton = body.Plan().Skeleton;
        Blueprint[] plans =
        [
            .. body.CoarserTriangles.Prepend(body.Triangles).Select(triangles =>
                BodySimplifier.Simplify(body.Plan(), BodySimplifier.Gather(body.Plan(), triangles, fullDetail), triangles)),
            // The last body has neither a weapon nor a hat. A fallen one therefore lies on its trunk, not on its sword or the spike of
            // its helmet.
            BodySimplifier.Simplify(
                body.Plan(), [.. fullDetail.Where(piece => !piece.IsHeld && !BodySimplifier.IsHat(piece, restingSkeleton))],
                BodySimplifier.FarTriangles),
        ];
        var built = BodyBuilder.Build(plans);
        var bodies = built[..^1];
        // Its outline tells a falling body where to lie on the ground.
        var skeleton = built[^1].Skeleton;
        var scripts = body.Scripts(skeleton);
        var animations = new Dictionary<FighterAct, BakedAnimation>();
        var rows = new List<Matrix4x4[]>();
        foreach (var script in scripts)
        {
            animations[script.Act] = new(rows.Count, script.Rows, script.Seconds, script.Loops, script.Speed);
            rows.AddRange(Play(script, skeleton, body.Props));
        }
        var reach = skeleton.Held(right: true).Ahead;
        Vector3 tip = OnBlade(reach), middle = OnBlade(reach * .45f), palm = Hands.PlaceOf(skeleton, right: false);
        var blade = rows.Select(static row => row[(int)Bone.RightHand])
            .Select(fist => (Vector3.Transform(tip, fist), Vector3.Transform(middle, fist))).ToArray();
        BakedMesh[] meshes = [.. bodies.Select(detail => new BakedMesh(detail.Skin, BakeTexture(detail.Skin, rows)))];
        Vector3[] hand = [.. rows.Select(row => Vector3.Transform(palm, row[(int)Bone.LeftHand]))];
        return new(body.Name, skeleton.Build.Height * skeleton.Size, meshes, animations, blade, hand);

        // Returns where a point of the weapon is at rest, so many metres ahead of the fist.
        Vector3 OnBlade(float ahead) => Hands.PlaceOf(skeleton, right: true, new(0, 0, ahead / skeleton.Size));
    }

    /// <summary>Returns for each row the matrices that move the resting points of each bone to their places.</summary>
    private static Matrix4x4[][] Play(AnimationScript script, Skeleton body, BonePlacer? props)
    {
        var rows = new Matrix4x4[script.Rows][];
        var (bones, skin) = (new BonePose[Skeleton.Bones], new Matrix4x4[body.Count]);
        var cloth = new ClothSimulation(body);
        var step = script.Seconds / (script.Loops ? script.Rows : script.Rows - 1);
        for (var frame = -(script.Loops ? script.Rows * WarmUpRounds : WarmUpFrames); frame < script.Rows; frame++)
        {
            // The body moves ahead while a gait is played, since a cloak would otherwise hang as in still air.
            var moved = new Vector3(0, 0, script.Speed * step * frame);
            var share = script.Loops ? (float)frame / script.Rows : Math.Max(frame, 0) / (script.Rows - 1f);
            script.Pose(share, bones);
            Place(body, bones, moved, skin);
            cloth.Step(skin, step);
            if (frame < 0) continue;
            props?.Invoke(script.Act, share, body, skin);
            var back = Matrix4x4.CreateTranslation(-moved);
            rows[frame] = [.. skin.Select(bone => bone * back)];
        }
        return rows;
    }

    private static void Place(Skeleton body, ReadOnlySpan<BonePose> bones, Vector3 at, Span<Matrix4x4> skin)
    {
        Span<Matrix4x4> joints = stackalloc Matrix4x4[Skeleton.Bones];
        for (var bone = 0; bone < Skeleton.Bones; bone++)
        {
            var (place, parent) = (Matrix4x4.CreateFromQuaternion(Quaternion.Normalize(bones[bone].Rotation)), Skeleton.Parent(bone));
            place.Translation = bones[bone].Position + (parent < 0 ? at : default);
            joints[bone] = parent < 0 ? place : place * joints[parent];
            skin[bone] = Matrix4x4.CreateTranslation(-body[(Bone)bone]) * joints[bone];
        }
    }

    private static Texture BakeTexture(Mesh skin, List<Matrix4x4[]> rows)
    {
        var width = skin.Positions.Length;
        var pixels = new byte[width * rows.Count * sizeof(ulong)];
        AllCores.For(0, rows.Count, row =>
            BakeRow(skin, rows[row], MemoryMarshal.Cast<byte, ulong>(pixels.AsSpan()).Slice(row * width, width)));
        Texture texture = new(width, rows.Count, pixels, TextureFormat.Packed, skin.Name)
        {
            Smooth = false, Mipmaps = false, Repeats = false,
        };
        texture.Seal();
        return texture;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void BakeRow(Mesh skin, Matrix4x4[] bones, Span<ulong> texels)
    {
        for (var i = 0; i < texels.Length; i++)
        {
            ref readonly var weight = ref skin.Weights[i];
            var moved = bones[weight.Bone0];
            if (weight.Share0 < 1) moved *= weight.Share0;
            if (weight.Share1 > 0) moved += bones[weight.Bone1] * weight.Share1;
            if (weight.Share2 > 0) moved += bones[weight.Bone2] * weight.Share2;
            if (weight.Share3 > 0) moved += bones[weight.Bone3] * weight.Share3;
            texels[i] = CrowdRenderer.Pack(
                Vector3.Transform(skin.Positions[i], moved), Vector3.Normalize(Vector3.TransformNormal(skin.Normals[i], moved)));
        }
    }
}
