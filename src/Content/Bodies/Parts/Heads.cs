using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>
/// Faces cut in planes like carved wood: brow, nose and cheekbones catch the light, the eyes lie in shade. All parts of a head are made
/// around its middle, in metres on a man, and then put in place.
/// </summary>
public static class Heads
{
    /// <param name="gaunt">
    /// How starved the face is: at 0 not at all, at 1 cheeks and temples have fallen in and the brow hangs over the eyes.
    /// </param>
    public static Piece Face(Skeleton body, Vector3 skin, int triangles = 420, float gaunt = 0) => new(() =>
    {
        var neck = Vector3.Transform(Vector3.Lerp(body.End(Bone.Spine02), body[Bone.Head], -.2f), ToHeadSpace(body));
        var socket = new Vector3(.020f, .014f + .005f * gaunt, .018f + .008f * gaunt);
        var clay = new Clay()
            // Neck, skull, face, jaw and chin.
            .Limb(neck, new(0, -.055f, -.012f), fromRadius: .062f - .010f * gaunt, toRadius: .056f - .010f * gaunt, blend: 0)
            .Ball(new(0, .030f, -.012f), new(.079f, .098f, .098f))
            .Ball(new(0, -.025f, .022f), new(.065f, .090f, .070f))
            .Block(new(0, -.082f, .028f), new(.046f, .034f, .044f), rounding: .022f, blend: .03f)
            .Ball(new(0, -.112f, .062f), new(.026f, .022f, .024f), .02f)
            // On each side the hollows of cheek and temple, then cheekbone, eye socket, brow, nostril and ear.
            .BothSides((clay, side) => clay
                .Ball(new(side * .066f, -.058f, .052f), new Vector3(.018f, .032f, .032f) * (gaunt + .01f), .018f, carve: true)
                .Ball(new(side * .090f, .036f, .046f), new Vector3(.018f, .026f, .030f) * (gaunt + .01f), .018f, carve: true)
                .Ball(new(side * .050f, -.018f, .064f), new(.023f, .018f, .020f), .018f)
                .Ball(new(side * .032f, .002f, .100f), socket, .012f, carve: true)
                .Limb(new(side * .010f, .020f, .094f), new(side * .058f, .030f, .066f), .015f + .004f * gaunt, .012f, .008f)
                .Ball(new(side * .014f, -.036f, .104f), new(.011f, .010f, .013f), .008f)
                .Ball(new(side * .079f, -.004f, -.004f), new(.011f, .030f, .019f), .008f))
            // The nose.
            .Limb(new(0, .016f, .094f), new(0, -.032f, .124f), .011f, .0165f, .01f);
        return ClayMesher.Symmetric(clay, .0105f, triangles).Moved(Place(body));
    }, new(skin, Brush: (place, _) => skin * Flush(Vector3.Transform(place, ToHeadSpace(body)))), Bindings.Neck(body), Crease: 55);

    public static Piece Eyes(Skeleton body, Paint eyes) => RodPair(body, eyes,
        (new(-.018f, -.002f, .080f), .004f), (new(-.032f, .001f, .084f), .009f), (new(-.047f, 0, .074f), .003f));

    public static Piece Brows(Skeleton body, Paint hair) => RodPair(body, hair,
        (new(-.010f, .024f, .106f), .006f), (new(-.034f, .036f, .096f), .0085f), (new(-.062f, .030f, .068f), .003f));

    /// <summary>The hard line of a mouth, for faces without a beard.</summary>
    public static Piece Mouth(Skeleton body, Vector3 dark) => RodPair(body, dark,
        (new(-.034f, -.080f, .070f), .002f), (new(-.014f, -.069f, .090f), .0055f), (new(.001f, -.069f, .091f), .0055f));

    /// <summary>A full beard in a few broad locks, joined to the hair that shows under a hat. A long beard swings.</summary>
    public static Piece Beard(Skeleton body, Paint hair, float length = 1, int triangles = 170)
    {
        Vector3 chin = new(0, -.105f, .060f), tip = new(0, -.110f - .062f * length, .086f);
        return new(() =>
        {
            var clay = new Clay()
                // The beard's root and tip, and the hair at the back of the head.
                .Ball(new(0, -.096f, .044f), new(.060f, .040f, .056f), 0)
                .Limb(new(0, -.110f, .068f), tip, .040f, .013f, .02f)
                .Ball(new(0, .010f, -.034f), new(.087f, .084f, .090f), .01f)
                // On each side a whisker, a lock and half of the moustache.
                .BothSides((clay, side) => clay
                    .Limb(new(side * .078f, .028f, -.002f), new(side * .058f, -.078f, .026f), .016f, .032f, .02f)
                    .Limb(new(side * .030f, -.100f, .058f), new(side * .030f, -.105f - .045f * length, .072f), .028f, .010f,
                        .008f)
                    .Limb(new(side * .004f, -.052f, .118f), new(side * .050f, -.078f, .088f), .0135f, .008f, .004f));
            return ClayMesher.Symmetric(clay, .011f, triangles).Moved(Place(body));
        }, hair, length < 1 ? Bindings.Rigid(Bone.Head) : Hang(), Crease: 30);

        Binding Hang()
        {
            var (place, unplace) = (Place(body), ToHeadSpace(body));
            var strand = new Strand(
                Bone.Head, [Vector3.Transform(chin, place), Vector3.Transform(tip, place)], Vector3.UnitZ, ClothPhysics.Hair, []);
            return Bindings.Lock(
                Bone.Head, body.AddStrand(strand), point => (chin.Y - Vector3.Transform(point, unplace).Y) / (chin.Y - tip.Y));
        }
    }

    /// <summary>Returns the matrix that moves parts from around the origin to the middle of the head.</summary>
    public static Matrix4x4 Place(Skeleton body)
    {
        var size = body.Build.HeadSize;
        return Matrix4x4.CreateScale(size)
            * Matrix4x4.CreateTranslation(0, body.Build.Height - .128f * size, body[Bone.Head].Z + .012f * size);
    }

    public static Matrix4x4 ToHeadSpace(Skeleton body) => Matrix4x4.Invert(Place(body), out var inverse) ? inverse : default;

    /// <summary>A short rod on the left of the face, and its mirror image on the right.</summary>
    public static Piece RodPair(Skeleton body, Paint paint, params (Vector3 Point, float Radius)[] left) =>
        new(() => Loft.Rod(sides: 4, left).Paired().Moved(Place(body)), paint, Bindings.Rigid(Bone.Head));

    /// <summary>Returns the factor by which a place of the face is tinted: red on nose and cheeks, dark around the eyes.</summary>
    private static Vector3 Flush(Vector3 place)
    {
        place.X = MathF.Abs(place.X);
        float Near(Vector3 to, float radius) => MathF.Max(0, 1 - Vector3.Distance(place, to) / radius);
        return (Vector3.One - new Vector3(.45f, .50f, .45f) * Near(new(.032f, .004f, .086f), .026f))
            * (Vector3.One + new Vector3(.10f, -.08f, -.12f) * Near(new(0, -.030f, .120f), .05f));
    }
}
