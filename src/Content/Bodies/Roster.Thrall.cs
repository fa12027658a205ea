using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A starved slave warrior with a crude blade. Every seed is another one.</summary>
    public static Blueprint Thrall(int seed = 0)
    {
        var name = seed == 0 ? "thrall" : $"thrall {seed}";
        var plan = new Blueprint(name, Thralls.Build with { Size = 1 + .04f * Noise.Uneven(seed, 1) });
        var body = plan.Skeleton;
        var skin = Dyes.ColdSkin * (1 + .12f * Noise.Uneven(seed, 2));
        var skirt = Thralls.Rags with { Hem = .56f + .05f * Noise.Uneven(seed, 4) };
        var rags = (Noise.Uneven(seed, 3) < 0 ? Dyes.Charcoal : Dyes.Felt) * .95f;
        return plan
            .Add(Legs.Bare(body, skin), Legs.Rags(body, rags * .8f, 120))
            .Add(Thralls.Trunk(body, skin, 330), Thralls.Irons(body, Dyes.Iron * .8f))
            .Add(Coats.Skirt(body, rags, rags * .5f, skirt))
            .Add(Thralls.Face(body, skin, 170)).Add(Thralls.HalfMask(body, Dyes.Iron * .72f))
            .Add(seed % 3 == 1 ? Thralls.Nails(body, Dyes.Iron)
                : Thralls.Mane(body, (seed % 3 == 2 ? Dyes.GreyHair : Dyes.Charcoal) * .6f, seed))
            .Add(Thralls.Vertebrae(body, skin * 1.25f), Thralls.BrokenChain(body, Dyes.Iron * .8f))
                .Add(Thralls.ShoulderRag(body, rags * .9f, seed))
            .Add(Hands.Fist(body, right: true, skin, 2), Hands.Open(body, right: false, skin, 3))
            .Hold(right: true, Blades.Cleaver);
    }
}
