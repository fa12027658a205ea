using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A giantess in mail behind a mask of bronze, with a sword as long as a cart.</summary>
    public static Blueprint SwordGiant(float size = 2.1f)
    {
        var plan = new Blueprint("sword giant", Mail.Build with { Size = size });
        var (body, iron, bronze) =
            (plan.Skeleton, new Paint(Dyes.Hex(0x4d565f), Shine: .6f), new Paint(Dyes.Bronze * .92f, Shine: .8f));
        SkirtCut skirt = new(Hem: .30f, Width: .25f, Ragged: .03f, Drop: .06f, Columns: 18, ThighRadius: .106f)
        {
            Physics = ClothPhysics.Hide, Pleated = 2.2f,
        };
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal * .8f), Legs.Boots(body, Dyes.DarkLeather))
            .Add(Mail.Hauberk(body, iron))
            .Add(Coats.Skirt(
                body, iron with { Colour = iron.Colour * .94f }, Dyes.Burgundy, skirt, Dyes.Bronze * .8f, Mail.Trunk(body)))
            .Add(Mail.Greaves(body, bronze), Mail.Pauldrons(body, bronze))
            .Add(Belts.Sash(body, Dyes.Burgundy * 1.25f, bronze, Mail.Trunk(body)))
            .Add(Mail.Mask(body, bronze, iron, new(Dyes.Hex(0xbfe4ff), Glow: .9f)))
            .Add(Mail.Crest(body, bronze, iron, Dyes.Hex(0x3d1a1c)))
            .Add(Hands.Fist(body, right: true, Dyes.DarkLeather), Hands.Fist(body, right: false, Dyes.DarkLeather))
            .Hold(right: true, Blades.GreatSword);
    }
}
