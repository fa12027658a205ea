using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Engine.Numerics;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A thrall who keeps his distance, with a sling and a pouch of stones.</summary>
    public static Blueprint Slinger(int seed = 0)
    {
        var name = seed == 0 ? "slinger" : $"slinger {seed}";
        var plan = new Blueprint(name, Thralls.Build with { Size = .96f + .04f * Noise.Uneven(seed, 1) });
        var (body, skin, rags) = (plan.Skeleton, Dyes.ColdSkin * (1 + .12f * Noise.Uneven(seed, 2)), Dyes.Felt);
        return plan
            .Add(Legs.Bare(body, skin), Legs.Rags(body, rags * .8f, triangles: 170))
            .Add(Thralls.Trunk(body, skin, triangles: 360), Thralls.Irons(body, Dyes.Iron * .8f))
            .Add(Coats.Skirt(body, rags, rags * .5f, Thralls.Rags with { Hem = .60f }))
            .Add(Packs.Pouch(body, Dyes.Leather, right: false), Hats.Hood(body, rags, triangles: 130))
            .Add(Thralls.Face(body, skin, triangles: 250))
            .Add(Hands.Fist(body, right: true, skin, fingers: 2), Hands.Open(body, right: false, skin, fingers: 3))
            .Hold(right: true, Arms.Sling);
    }
}
