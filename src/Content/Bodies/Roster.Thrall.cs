using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Engine.Numerics;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>
    /// Skin, rags and weapon of each kind of thrall. They were taken from different places and armed with tools that lay about; the
    /// colour of the rags around their hips tells them apart.
    /// </summary>
    private static readonly (Vector3 Skin, Vector3 Rags, Tool Weapon)[] Pressed =
    [
        (Dyes.ColdSkin, Dyes.Hex(0x5c3a2b), Blades.Cleaver), (Dyes.Hex(0x635f62), Dyes.Hex(0x8c7f64), Blades.Billhook),
        (Dyes.Hex(0x4a5c5a), Dyes.Hex(0x29282c), Blades.NailedClub),
    ];

    /// <summary>A starved slave warrior with a crude blade. Each seed gives a different one.</summary>
    public static Blueprint Thrall(int seed = 0)
    {
        var name = seed == 0 ? "thrall" : $"thrall {seed}";
        var plan = new Blueprint(name, Thralls.Build with { Size = 1 + .04f * Noise.Uneven(seed, 1) });
        var body = plan.Skeleton;
        var (skin, rags, weapon) = Pressed[seed % Pressed.Length];
        // Heads and hands are lighter than the chest, so that a group of thralls can be told apart as single men.
        var (chest, bare) = (skin * .88f, skin * 1.3f);
        var skirt = Thralls.Rags with { Hem = .66f + .05f * Noise.Uneven(seed, 4) };
        return plan
            .Add(Legs.Bare(body, skin), Legs.Rags(body, rags * .8f, triangles: 120))
            .Add(Thralls.Trunk(body, chest, triangles: 330), Thralls.Irons(body, Dyes.Iron * .8f))
            .Add(Coats.Skirt(body, rags, rags * .5f, skirt))
            .Add(Thralls.Face(body, bare, triangles: 170)).Add(Thralls.HalfMask(body, Dyes.Iron * .72f))
            .Add(seed % 3 == 1 ? Thralls.Nails(body, Dyes.Iron)
                : Thralls.Mane(body, (seed % 3 == 2 ? Dyes.GreyHair : Dyes.Charcoal) * .6f, seed))
            .Add(Thralls.Vertebrae(body, skin * 1.25f), Thralls.BrokenChain(body, Dyes.Iron * .8f))
            .Add(Thralls.ShoulderRag(body, rags * .9f, seed))
            .Add(Hands.Fist(body, right: true, bare, fingers: 2), Hands.Open(body, right: false, bare, fingers: 3))
            .Hold(right: true, weapon);
    }
}
