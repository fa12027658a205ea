using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>Hands, a fifth larger than real ones so that they can be read from afar, and the places of tools in them.</summary>
public static class Hands
{
    /// <param name="fingers">Number of fingers: four for bodies seen from nearby, two broad ones for a crowd.</param>
    public static Piece Fist(Skeleton body, bool right, Paint skin, int fingers = 4) => Shape(body, right, skin, fingers,
        [new(.018f, .032f, 0), new(-.016f, .047f, 0), new(-.040f, .020f, 0), new(-.032f, -.016f, 0)],
        [new(.012f, -.052f, .032f), new(-.020f, -.028f, .053f), new(-.044f, .008f, .047f)]);

    /// <summary>A free hand, half open.</summary>
    public static Piece Open(Skeleton body, bool right, Paint skin, int fingers = 4) => Shape(body, right, skin, fingers,
        [new(.010f, .030f, 0), new(.002f, .078f, 0), new(-.028f, .112f, 0)],
        [new(.004f, -.050f, .032f), new(-.016f, -.010f, .066f), new(-.034f, .030f, .072f)]);

    /// <summary>
    /// Returns the place of a held tool at rest: the origin in the fist, z where the tool points, y where its edge is. The body must have
    /// the size of its build.
    /// </summary>
    public static Matrix4x4 Place(Skeleton body, bool right)
    {
        var (points, edge) = body.Grip(right);
        var matrix = Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(points, edge));
        matrix.Translation = body[Skeleton.Of(Bone.LeftHand, right)] + edge * .062f * body.Build.HandSize;
        return matrix;
    }

    /// <summary>Returns where a fist is at rest, or a point of the tool that it holds, on a body of any size.</summary>
    /// <param name="point">The point as the tool is drawn.</param>
    public static Vector3 PlaceOf(Skeleton body, bool right, Vector3 point = default) =>
        Vector3.Transform(point, Place(new(body.Build), right)) * body.Size;

    /// <summary>A palm, fingers side by side along one path, and a thumb. The back of the hand faces x.</summary>
    private static Piece Shape(Skeleton body, bool right, Paint skin, int fingers, Vector3[] finger, Vector3[] thumb) => new(() =>
    {
        var palm = Loft.Rings(
        [
            Slice(-.10f, inner: -.020f, outer: .024f, halfWidth: .026f), Slice(-.045f, -.020f, .034f, .037f),
            Slice(.010f, -.026f, .040f, .047f), Slice(.042f, -.018f, .030f, .045f),
        ]);
        var width = .098f / fingers;
        for (var i = 0; i < fingers; i++)
        {
            var shift = new Vector3(0, .004f * (i % 3), .049f - width * (i + .5f));
            palm.Append(Loft.Rod(sides: 4, [.. finger.Select((joint, k) => (joint + shift, width * (.72f - .05f * k)))]));
        }
        palm.Append(Loft.Rod(4, [.. thumb.Select((joint, k) => (joint, .024f - .004f * k))]));
        var size = body.Build.HandSize;
        return palm.Moved(Matrix4x4.CreateScale(right ? -size : size, size, size) * Place(body, right));
    }, skin, Bindings.Rigid(Skeleton.Of(Bone.LeftHand, right)), Crease: 35);

    private static Vector3[] Slice(float y, float inner, float outer, float halfWidth) =>
        [new(outer, y, halfWidth), new(outer, y, -halfWidth), new(inner, y, -halfWidth), new(inner, y, halfWidth)];
}
