using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A foe who waits in hiding: black felt from the shoulders to the knees, a tall hat, and a dagger.</summary>
    public static Blueprint Ambusher()
    {
        var plan = new Blueprint("ambusher", new Physique { Girth = .98f, Size = 1.02f, Stoop = .06f });
        var (body, felt, crimson) = (plan.Skeleton, Dyes.Hex(0x242229), Dyes.Hex(0x5a1f1c));
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal * .7f), Legs.Boots(body, Dyes.DarkLeather))
            .Add(Coats.Jacket(body, Dyes.Charcoal * .8f, triangles: 420))
            .Add(Coats.Skirt(body, Dyes.Charcoal * .75f, crimson * .8f, new(Hem: .55f, Width: .25f, Ragged: .06f)))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Iron)).Add(Cloaks.Cape(body, felt, hem: .34f, ragged: .05f))
            .Add(Heads.Face(body, Dyes.ColdSkin * 1.2f), Heads.Beard(body, Dyes.DarkHair * .7f, length: 1.1f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair * .7f))
            .Add(Hats.Fur(body, Dyes.Hex(0x2b2625), height: .18f, flare: 1.12f, tiers: 3, seed: 9)).Add(Dress.Scarf(body, crimson))
            .Add(Hands.Fist(body, right: true, Dyes.ColdSkin * 1.2f), Hands.Open(body, right: false, Dyes.ColdSkin * 1.2f))
            .Hold(right: true, Blades.Dagger);
    }
}
