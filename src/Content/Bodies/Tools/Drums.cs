using System.Numerics;
using Content.Shaping;
using static System.MathF;

namespace Content.Bodies.Tools;

/// <summary>Drums, whose skins face along y.</summary>
public static class Drums
{
    private const int Laces = 9;

    /// <summary>The thralls' war drum: charred staves under two hides that are laced together.</summary>
    public static Tool Vota() => new("Vota",
        new(() => Loft.Lathe(sides: 12, (.165f, -.17f), (.205f, -.07f), (.205f, .07f), (.165f, .17f)),
            new(Dyes.Wood * .6f, Brush: static (place, _) =>
                Dyes.Wood * (.48f + .2f * (int)(Atan2(place.X, place.Z) * 6 / PI + 12) % .4f)), Crease: 25),
        new(() => Skin().Append(Skin().Moved(Matrix4x4.CreateRotationX(PI))), Dyes.Bone * .72f, Crease: 30),
        new(() =>
        {
            Solid ropes = new();
            for (var i = 0; i < Laces; i++)
                ropes.Append(Loft.Rod(sides: 4, (At(i, .15f), .009f), (At(i + .5f, -.15f), .009f)))
                    .Append(Loft.Rod(4, (At(i + .5f, -.15f), .009f), (At(i + 1, .15f), .009f)));
            return ropes;
        }, Dyes.Burgundy))
    {
        MeshRotation = Matrix4x4.CreateRotationX(PI / 2),
    };

    /// <summary>A hide that is pulled over the rim.</summary>
    private static Solid Skin() => Loft.Lathe(12, (.190f, .125f), (.186f, .165f), (.160f, .185f), (.02f, .180f));

    private static Vector3 At(float lace, float along)
    {
        var (sine, cosine) = SinCos(lace * Tau / Laces);
        return new(sine * .196f, cosine * .196f, along);
    }
}
