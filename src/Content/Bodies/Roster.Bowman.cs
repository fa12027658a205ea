using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    internal static readonly Physique Archer = new() { Girth = .94f, Size = 1.03f };

    /// <summary>The hero with the bow: tall, in a coat down to his ankles.</summary>
    /// <param name="drawn">An arrow lies on the string, and the right hand holds both.</param>
    /// <param name="armed">Without it his hands are free for a bow that moves by itself.</param>
    public static Blueprint Bowman(Vector3? coat = null, Vector3? braid = null, Vector3? hat = null, bool drawn = true, bool armed = true)
    {
        var plan = new Blueprint(drawn ? "bowman" : "bowman at rest", Archer);
        var (body, dye, trim) = (plan.Skeleton, coat ?? Dyes.Wool, braid ?? Dyes.Teal);
        plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, dye)).Add(Coats.Skirt(body, dye, trim * .7f, new(Hem: .22f, Width: .29f), trim))
            .Add(Dress.Shirt(body, trim), Dress.Cuffs(body, Dyes.Leather))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Bronze)).Add(Packs.Quiver(body, Dyes.Leather, Dyes.Bone))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair, .4f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair))
            .Add(Hats.Fur(body, hat ?? Dyes.BrownFur * 1.3f, .13f, 1.28f, 3, 4))
            .Add(Hands.Fist(body, right: true, Dyes.Skin), Hands.Fist(body, right: false, Dyes.Skin));
        if (!armed) return plan;
        return plan
            .Add(Hands.Hold(body, right: false, Arms.Bow)).Add(drawn ? Hands.Hold(body, right: true, Arms.Arrow) : [])
            .Add(Packs.BowString(body, Dyes.Bone, drawn));
    }
}
