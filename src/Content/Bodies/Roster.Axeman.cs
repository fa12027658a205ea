using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>The hero with axe and shield: broad, furred, bearded.</summary>
    public static Blueprint Axeman()
    {
        var plan = new Blueprint("axeman", new Physique
        {
            Girth = 1.17f, ShoulderSpread = .23f, HipSpread = .11f, FootSpread = .17f, Size = 1.02f,
        });
        var (body, dye, hair) = (plan.Skeleton, Dyes.Charcoal, Dyes.RedHair);

        // Bright hair at the nape would look like a beard to a player behind him, as if the hero faced the player.
        Paint mane = new(hair, Brush: (place, _) => place.Z < body[Bone.Head].Z - .02f ? Dyes.DarkHair : hair);
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.DarkLeather))
            .Add(Coats.Jacket(body, dye)).Add(Coats.Skirt(body, dye, dye * .55f, new(Hem: .55f, Width: .295f)))
            .Add(Belts.Belt(body, Dyes.Leather, Dyes.Bronze))
            .Add(Cloaks.Mantle(body, Dyes.Felt))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, mane, length: 1.9f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, hair)).Add(Hats.Helmet(body, Dyes.Iron, Dyes.BrownFur))
            .Add(Hands.Fist(body, right: true, Dyes.Skin), Hands.Fist(body, right: false, Dyes.Skin))
            .Hold(right: true, Arms.Axe)
            .Strap(Shields.Kite(Dyes.Teal * .75f));
    }
}
