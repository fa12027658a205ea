using System.Numerics;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;

namespace Content.Bodies;

/// <summary>The bodies of all heroes, kinsmen and foes, one file each, put together from shared parts.</summary>
public static partial class Roster
{
    /// <summary>The hero with the sabre.</summary>
    /// <param name="coat">
    /// The dye of his coat, if he isn't the only swordsman. All have the same bones, so that one body can show another's skin.
    /// </param>
    public static Blueprint Swordsman(Vector3? coat = null)
    {
        var plan = new Blueprint("swordsman", new Physique());
        var (body, dye, trim) = (plan.Skeleton, coat ?? Dyes.Teal, Dyes.Bone);
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, dye, triangles: 480)).Add(Coats.Skirt(body, dye, dye * .55f, new(), trim))
            .Add(Dress.Shirt(body, Dyes.Charcoal), Dress.LoweredHood(body, trim))
            .Add(Dress.Cuffs(body, dye * .7f), Dress.Braid(body, trim)).Add(Dress.Cartridges(body, dye * .6f, trim))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Bronze)).Add(Belts.Dagger(body, Dyes.DarkLeather, Dyes.Bronze))
            .Add(Belts.Sheath(body, Dyes.DarkLeather, Dyes.Bronze))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair), Hats.Fur(body, Dyes.BrownFur))
            .Add(Hands.Fist(body, right: true, Dyes.Skin), Hands.Open(body, right: false, Dyes.Skin))
            .Hold(right: true, Blades.Sabre);
    }
}
