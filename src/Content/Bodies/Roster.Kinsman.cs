using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>Looks of the kinsmen. All have the same bones, so that one body can show another's skin.</summary>
    private static readonly (string Name, Vector3 Coat, Vector3 Cloak, Vector3 Hair, Vector3 Hat, float Tall,
        float Beard)[] Brothers =
    [
        ("kinsman in ochre", Dyes.Ochre, Dyes.Burgundy, Dyes.GreyHair, Dyes.BrownFur * 1.9f, .17f, 1.2f),
        ("kinsman in burgundy", Dyes.Hex(0x6b292b), Dyes.Hex(0x4b4438), Dyes.DarkHair, Dyes.BrownFur * 1.3f, .12f, 1),
        ("kinsman in charcoal", Dyes.Charcoal, Dyes.Hex(0x8a7558), Dyes.RedHair, Dyes.Hex(0x77706a), .19f, 1.6f),
    ];

    /// <summary>
    /// A man of the hero's own people under a felt cloak, smaller and paler than the hero, so that the eye finds the hero first.
    /// </summary>
    /// <param name="brother">0 wears ochre, 1 burgundy, 2 charcoal.</param>
    /// <param name="armed">Whether he holds a sword. At home both hands are free.</param>
    public static Blueprint Kinsman(int brother = 0, bool armed = true)
    {
        var (name, dye, felt, beard, hat, hatHeight, beardLength) = Brothers[brother];
        var plan = new Blueprint(name, new Physique { Girth = 1.04f, Size = .94f });
        var body = plan.Skeleton;
        (dye, felt) = (Dyes.Faded(dye, .15f), Dyes.Faded(felt, .15f));
        plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, dye)).Add(Coats.Skirt(body, dye, dye * .5f, new(Hem: .50f, Width: .25f)))
            .Add(Dress.Shirt(body, felt), Dress.Cuffs(body, dye * .7f))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Steel)).Add(Cloaks.Cape(body, felt, hem: .42f))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, beard, beardLength))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, beard), Hats.Fur(body, hat, hatHeight, flare: 1.05f, tiers: 3, 3 + brother))
            .Add(Hands.Open(body, right: false, Dyes.Skin));
        return armed
            ? plan.Add(Hands.Fist(body, right: true, Dyes.Skin)).Hold(right: true, Blades.Sword)
            : plan.Add(Hands.Open(body, right: true, Dyes.Skin));
    }
}
