using Content.Bodies;
using Content.Bodies.Parts;
using Content.Bodies.Tools;
using Content.Rigging;
using Content.Shaping;

namespace Content.Armies.Figures;

/// <summary>
/// The three trades that a village sends out. Seen from above they are hat, shoulders and load, so that is where they differ: a broad
/// straw hat over boards, a pointed hood beside a bow, an iron cap behind a round shield.
/// </summary>
public static class WarriorBodies
{
    /// <summary>Factor that makes a man two metres tall, who is drawn with 1.8.</summary>
    private const float WarriorSize = 2 / 1.8f;

    public static Blueprint Builder()
    {
        var plan = new Blueprint("builder", new Physique { Girth = 1.08f, Size = WarriorSize * .97f });
        var (body, linen) = (plan.Skeleton, Dyes.Bone * .92f);
        return plan
            .Add(Legs.Trousers(body, Dyes.Felt), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, linen))
            .Add(Coats.Skirt(body, Dyes.Leather, Dyes.DarkLeather, new(Hem: .62f, Width: .235f)).InLivery(.9f))
            .Add(Aprons.Vest(body).InLivery()).Add(Aprons.Bib(body, Dyes.Leather * 1.35f))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Bronze))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair, length: .6f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair)).Add(Headgear.Straw(body, Dyes.Hex(0xd9b86a)))
            .Add(Loads.Boards(body, Dyes.Hex(0xb98f5c)))
            .Add(Hands.Fist(body, right: true, Dyes.Skin, fingers: 2), Hands.Open(body, right: false, Dyes.Skin, fingers: 2))
            .Hold(right: true, BattleWeapons.Mallet);
    }

    public static Blueprint Archer()
    {
        var plan = new Blueprint("archer", new Physique { Girth = .95f, Size = WarriorSize });
        var body = plan.Skeleton;
        return plan
            .Add(Legs.Trousers(body, Dyes.Felt), Legs.Boots(body, Dyes.Leather))
            .Add(Coats.Jacket(body, Dyes.Teal).InLivery())
            .Add(Coats.Skirt(body, Dyes.Teal, Dyes.Charcoal, new(Hem: .58f, Width: .23f)).InLivery(.92f))
            .Add(Dress.Cuffs(body, Dyes.Leather)).Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Bronze))
            .Add(Packs.Quiver(body, Dyes.Leather, Dyes.Hex(0xf0e4c8)))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair, length: .3f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair)).Add(Hats.Hood(body, Dyes.Teal).InLivery(.95f))
            .Add(Hands.Fist(body, right: true, Dyes.Skin, fingers: 2), Hands.Fist(body, right: false, Dyes.Skin, fingers: 2))
            .WithBow();
    }

    /// <param name="cloaked">Whether he wears a cape over his surcoat, the second look of swordsmen.</param>
    public static Blueprint Swordsman(bool cloaked)
    {
        var plan = new Blueprint("swordsman", new Physique
        {
            Girth = cloaked ? .99f : 1.12f, ShoulderSpread = .215f, Size = WarriorSize * 1.02f,
        });
        var (body, mail) = (plan.Skeleton, new Paint(Dyes.Hex(0x686e75), Shine: .4f));
        if (cloaked) plan.Add(Cloaks.Cape(body, Dyes.Teal, hem: .86f, columns: 10).InLivery());
        var jacket = Coats.Jacket(body, mail.Colour) with { Paint = mail };
        return plan
            .Add(Legs.Trousers(body, Dyes.Charcoal), Legs.Boots(body, Dyes.DarkLeather))
            .Add(cloaked ? jacket.WithoutBack(body) : jacket, Aprons.Vest(body, half: cloaked).InLivery(.95f))
            .Add(Coats.Skirt(body, Dyes.Teal, Dyes.Charcoal, new(Hem: .60f, Width: .255f)).InLivery(cloaked ? .58f : .85f))
            .Add(Belts.Belt(body, Dyes.DarkLeather, Dyes.Bronze))
            .Add(Heads.Face(body, Dyes.Skin), Heads.Beard(body, Dyes.DarkHair, length: 1.1f))
            .Add(Heads.Eyes(body, Dyes.Eye), Heads.Brows(body, Dyes.DarkHair)).Add(Hats.Helmet(body, Dyes.Steel, Dyes.BrownFur))
            .Add(Hands.Fist(body, right: true, Dyes.Skin, fingers: 2), Hands.Fist(body, right: false, Dyes.Skin, fingers: 2))
            .Hold(right: true, Blades.Sword).Strap(BattleWeapons.Targe);
    }

    /// <summary>Removes the triangles of a coat's back that are hidden under a cape even when the body leans.</summary>
    private static Piece WithoutBack(this Piece coat, Skeleton body) => coat with
    {
        Shape = () =>
        {
            var (whole, open) = (coat.Shape(), new Solid());
            open.Points.AddRange(whole.Points);
            for (var i = 0; i < whole.Corners.Count; i += 3)
                if (!IsHidden(i) || !IsHidden(i + 1) || !IsHidden(i + 2))
                    open.Triangle(whole.Corners[i], whole.Corners[i + 1], whole.Corners[i + 2]);
            return open;

            bool IsHidden(int corner)
            {
                var at = whole.Points[whole.Corners[corner]];
                return at.Z < -.02f && MathF.Abs(at.X) < .19f && at.Y > body[Bone.Spine].Y - .08f && at.Y < body[Bone.LeftArm].Y;
            }
        },
    };
}
