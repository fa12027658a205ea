using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A giantess in mail, with a sword as long as a cart.</summary>
    public static Blueprint SwordGiant(Vector3? mail = null, Vector3? cloth = null, float size = 2.1f)
    {
        var plan = new Blueprint("sword giant", new Physique
        {
            Girth = 1.10f, ShoulderSpread = .225f, HipSpread = .11f, FootSpread = .16f, UpperArm = .31f, ForeArm = .30f,
            Size = size,
        });
        var (body, iron, dye) = (plan.Skeleton, new Paint(mail ?? Dyes.Iron * .8f, Shine: .35f), cloth ?? Dyes.Burgundy * .9f);
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.DarkLeather))
            .Add(Coats.Jacket(body, iron.Colour))
            .Add(Coats.Skirt(body, iron.Colour, dye, new(Hem: .46f, Width: .31f, Columns: 18) { Weave = Weave.Hide }))
            .Add(Dress.Cuffs(body, Dyes.DarkLeather)).Add(Belts.Belt(body, Dyes.Leather, Dyes.Bronze))
            .Add(Cloaks.Mantle(body, Dyes.BrownFur * 1.2f))
            .Add(Heads.Face(body, Dyes.ColdSkin * 1.25f), Heads.Brows(body, Dyes.DarkHair))
            .Add(Heads.Eyes(body, new(Dyes.Bone, Glow: .3f)))
            .Add(Hats.Helmet(body, Dyes.Iron, Dyes.BrownFur))
            .Add(Hands.Fist(body, right: true, Dyes.DarkLeather), Hands.Fist(body, right: false, Dyes.DarkLeather))
            .Add(Hands.Hold(body, right: true, Blades.GreatSword));
    }
}
