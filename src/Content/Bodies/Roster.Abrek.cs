using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>The hooded outlaw with two daggers.</summary>
    public static Blueprint Abrek()
    {
        var plan = new Blueprint("abrek", new Physique { Girth = .94f, Size = .98f });
        var (body, dye, accent) = (plan.Skeleton, Dyes.Hex(0x4a4858), Dyes.Teal);
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.DarkLeather))
            .Add(Coats.Jacket(body, dye, triangles: 470))
            .Add(Coats.Skirt(body, dye, accent * .8f, new(Hem: .52f, Width: .262f, Ragged: .05f)))
            .Add(Dress.Cuffs(body, Dyes.Leather), Packs.ShoulderStrap(body, Dyes.Leather, right: false))
            .Add(Belts.Belt(body, accent, Dyes.Bronze)).Add(Cloaks.Cape(body, dye * .8f, hem: .62f, ragged: .07f))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair, length: .2f), Hats.Hood(body, dye * .9f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair))
            .Add(Dress.Scarf(body, accent * 1.15f))
            .Add(Hands.Fist(body, right: true, Dyes.Skin), Hands.Fist(body, right: false, Dyes.Skin))
            .Hold(right: true, Blades.Dagger).Hold(right: false, Blades.Dagger);
    }
}
