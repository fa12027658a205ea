using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    internal static readonly Physique Archer = new() { Girth = .94f, Size = 1.03f };

    /// <summary>
    /// The hero with the bow: tall, in a coat that ends at his boots. His hands are free for his <see cref="Bowgear"/>.
    /// </summary>
    public static Blueprint Bowman()
    {
        var plan = new Blueprint("bowman", Archer);
        var (body, dye, trim) = (plan.Skeleton, Dyes.Wool, Dyes.Teal);
        // The bow is an object of its own, but the skeleton needs its length.
        body.Hold(right: false, Arms.Bow.Reach);
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, dye)).Add(Coats.Skirt(body, dye, trim * .7f, new(Hem: .44f, Width: .258f), trim))
            .Add(Dress.Shirt(body, trim), Dress.Cuffs(body, Dyes.Leather))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Bronze)).Add(Packs.Quiver(body, Dyes.Leather, Dyes.Bone))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair, length: .4f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair))
            .Add(Hats.Fur(body, Dyes.BrownFur * 1.3f, height: .13f, flare: 1.28f, tiers: 3, seed: 4))
            .Add(Hands.Fist(body, right: true, Dyes.Skin), Hands.Fist(body, right: false, Dyes.Skin));
    }
}
