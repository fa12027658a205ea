using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Engine.Numerics;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A giant of mossy rock, four metres tall, with a tree as his club.</summary>
    public static Blueprint StoneGiant(float size = 1)
    {
        var plan = new Blueprint("giant", Giants.Build with { Size = size });
        var (body, rock, green) = (plan.Skeleton, Dyes.Stone, Dyes.Moss);

        // Moss grows on surfaces that face the sky, except near the ground, where it would be worn off.
        Vector3 Weather(Vector3 place, Vector3 normal)
        {
            var grown = Math.Clamp((normal.Y - .35f) * 2.5f + Noise.Lumps(9, place * 2.5f) * .8f, 0, 1);
            var spared = Math.Clamp(place.Y / 2 - .6f, 0, 1);
            return Vector3.Lerp(rock * (1 + .10f * Noise.Lumps(6, place * 1.7f)), green, grown * spared);
        }
        var hide = new Paint(rock, Brush: Weather);
        return plan
            .Add(Giants.Hide(body, hide), Giants.Slabs(body, hide)).Add(Giants.Loincloth(body, Dyes.Felt))
            .Add(Giants.Face(body, hide, new(Dyes.Bone, Glow: .35f))).Add(Heads.Beard(body, green * .8f, length: 1.6f, triangles: 160))
            .Add(Hands.Fist(body, right: true, hide), Hands.Open(body, right: false, hide))
            .Hold(right: true, GiantTools.TreeClub);
    }
}
