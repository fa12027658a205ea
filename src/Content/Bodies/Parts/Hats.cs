using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>Hats, which are half of every silhouette. Like faces they are made around the middle of the head.</summary>
public static class Hats
{
    /// <summary>A tall sheepskin hat, wider at the crown.</summary>
    public static Piece Fur(Skeleton body, Vector3 fur, float height = .20f, float flare = 1.16f, int tiers = 4, int seed = 1)
    {
        Vector3 Bare(float rise, float angle, float lift)
        {
            // Above a rise of 1 the crown comes together, until it is closed at 1.2.
            var widthFactor = rise <= 1 ? .96f * float.Lerp(1, flare, rise) : flare * Sqrt(Max(0, 1.2f - rise) * 4.5f);
            var y = .058f + height * (rise <= 1 ? rise : .75f + rise * .25f);
            return new(Sin(angle) * (.098f * widthFactor + lift), y, Cos(angle) * (.111f * widthFactor + lift) - .008f);
        }
        return new(
            () => Pelt.Cover(Bare, locks: 6, tiers, depth: .013f, seed, closed: true).Moved(Heads.Place(body)),
            fur, Bindings.Rigid(Bone.Head), Crease: 20);
    }

    /// <summary>A spiked helmet with a fur brim.</summary>
    public static IEnumerable<Piece> Helmet(Skeleton body, Vector3 metal, Vector3 fur)
    {
        var upright = Matrix4x4.CreateScale(1, 1.1f, 1) * Matrix4x4.CreateRotationX(-PI / 2)
            * Matrix4x4.CreateTranslation(0, 0, -.008f);
        yield return new(
            () => Loft.Lathe(sides: 10, (.092f, .085f), (.088f, .125f), (.048f, .170f), (.014f, .205f), (.010f, .265f), (.002f, .300f))
                .Moved(upright * Heads.Place(body)), new(metal, Shine: .8f), Bindings.Rigid(Bone.Head), Crease: 25);
        yield return Fur(body, fur, height: .075f, flare: 1.06f, tiers: 1, seed: 9);
    }

    /// <summary>A pointed hood that leaves the face in shade.</summary>
    public static Piece Hood(Skeleton body, Vector3 dye, int triangles = 260) => new(() =>
    {
        var clay = new Clay()
            // Crown, tip, neck, and the edge above the brow. Face and throat are cut out.
            .Ball(new(0, .028f, -.015f), new(.110f, .130f, .130f), 0)
            .Limb(new(0, .100f, -.050f), new(0, .150f, -.190f), fromRadius: .070f, toRadius: .012f, blend: .05f)
            .Limb(new(0, -.050f, -.045f), new(0, -.160f, -.060f), .088f, .098f, .04f)
            .Limb(new(-.045f, .105f, .080f), new(.045f, .105f, .080f), .030f, .030f, .04f)
            .Ball(new(0, -.025f, .110f), new(.074f, .108f, .125f), .012f, carve: true)
            .Limb(new(0, -.080f, .095f), new(0, -.200f, .080f), .066f, .078f, .012f, carve: true);
        return ClayMesher.Symmetric(clay, .014f, triangles).Moved(Heads.Place(body));
    }, dye, Bindings.Neck(body), Crease: 45);
}
