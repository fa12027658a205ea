using System.Numerics;
using Content.Bodies;
using Content.Bodies.Parts;
using Content.Rigging;
using Content.Shaping;
using static System.MathF;

namespace Content.Armies.Figures;

/// <summary>Hats that can be told apart from above.</summary>
public static class Headgear
{
    /// <summary>A straw hat with a broad brim: seen from above a builder is a bright disc.</summary>
    public static Piece Straw(Skeleton body, Vector3 straw) => new(
        () => Loft.Lathe(sides: 11, (.095f, .052f), (.262f, .030f), (.268f, .040f), (.110f, .082f), (.092f, .150f), (.050f, .176f),
                (.004f, .180f))
            .Moved(Matrix4x4.CreateRotationX(-PI / 2 + .07f) * Matrix4x4.CreateTranslation(0, 0, -.008f) * Heads.Place(body)),
        straw, Bindings.Rigid(Bone.Head), Crease: 30);

    /// <summary>An iron helmet with two horns.</summary>
    public static IEnumerable<Piece> Horned(Skeleton body, Vector3 iron, Vector3 horn)
    {
        var upright = Matrix4x4.CreateRotationX(-PI / 2) * Matrix4x4.CreateTranslation(0, 0, -.006f) * Heads.Place(body);
        yield return new(
            () => Loft.Lathe(9, (.100f, -.030f), (.106f, .040f), (.098f, .100f), (.060f, .142f), (.004f, .160f)).Moved(upright),
            new(iron, Shine: .5f), Bindings.Rigid(Bone.Head), Crease: 25);
        yield return new(
            () => Loft.Rod(sides: 5, (new(-.085f, .07f, 0), .036f), (new(-.190f, .10f, .01f), .030f), (new(-.245f, .19f, .03f), .019f),
                (new(-.225f, .29f, .05f), .003f)).Paired().Moved(Heads.Place(body)), horn, Bindings.Rigid(Bone.Head), Crease: 50);
    }
}
