using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A man of the hero's own people, in ochre under a felt cloak.</summary>
    public static Blueprint Kinsman(Vector3? coat = null, Vector3? cloak = null, Vector3? hair = null, float size = .99f)
    {
        var plan = new Blueprint("kinsman", new Physique { Girth = 1.04f, Size = size });
        var (body, dye, felt, beard) = (plan.Skeleton, coat ?? Dyes.Ochre, cloak ?? Dyes.Burgundy, hair ?? Dyes.GreyHair);
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, dye)).Add(Coats.Skirt(body, dye, dye * .5f, new(Hem: .50f)))
            .Add(Dress.Shirt(body, felt), Dress.Cuffs(body, dye * .7f))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Steel)).Add(Cloaks.Cape(body, felt, hem: .42f))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, beard, 1.2f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, beard), Hats.Fur(body, Dyes.BrownFur * 1.7f, .17f, 1.14f, 4, 3))
            .Add(Hands.Fist(body, right: true, Dyes.Skin), Hands.Open(body, right: false, Dyes.Skin))
            .Hold(right: true, Blades.Sword);
    }
}
