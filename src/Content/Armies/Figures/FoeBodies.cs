using System.Numerics;
using Content.Bodies;
using Content.Bodies.Parts;

namespace Content.Armies.Figures;

/// <summary>Bodies of foes: dark and cold, and bent where the village's people stand upright.</summary>
public static class FoeBodies
{
    /// <summary>Factor that makes a man two metres tall, who is drawn with 1.8.</summary>
    private const float FoeSize = 2 / 1.8f;

    /// <summary>Share of his mutation's colour that a boss's stone takes on.</summary>
    private const float LiveryShare = .30f;

    /// <summary>Factor by which foes are darker than in the roguelike, since they would hardly stand out from a sunlit field.</summary>
    private static readonly Vector3 Shade = new(.60f, .60f, .76f);

    public static Blueprint Thrall(int seed) => Roster.Thrall(seed).Shaded();

    /// <summary>A thrall who throws stones. The basket on his back tells him from other thralls from every side.</summary>
    public static Blueprint Slinger()
    {
        var plan = Roster.Slinger();
        return plan.Add(Loads.Stones(plan.Skeleton, Dyes.Leather * 1.2f, Dyes.Hex(0x8d8a86))).Shaded();
    }

    /// <summary>A foe who strikes at all around him, a head taller than others and as broad as two.</summary>
    public static Blueprint Reaper()
    {
        var plan = new Blueprint("reaper", Thralls.Build with
        {
            Girth = 1.30f, ShoulderSpread = .25f, HandSize = 1.15f, Size = FoeSize * 1.24f,
        });
        var (body, skin, iron) = (plan.Skeleton, Dyes.ColdSkin * .9f, new Paint(Dyes.Hex(0x4a505a), Shine: .4f));
        return plan
            .Add(Legs.Trousers(body, Dyes.Hex(0x2b2a33)), Legs.Boots(body, Dyes.DarkLeather))
            .Add(Coats.Jacket(body, iron.Colour, triangles: 460) with { Paint = iron })
            .Add(Coats.Skirt(body, Dyes.Hex(0x2f2c38), Dyes.Hex(0x1d1b22), new(Hem: .50f, Width: .30f, Ragged: .07f)))
            .Add(Cloaks.Mantle(body, Dyes.Hex(0x23212a)))
            .Add(Heads.Face(body, skin, triangles: 220, gaunt: 1)).Add(Headgear.Horned(body, Dyes.Hex(0x3c4149), Dyes.Bone * .9f))
            .Add(Hands.Fist(body, right: true, skin, fingers: 2), Hands.Fist(body, right: false, skin, fingers: 2))
            .Hold(right: true, BattleWeapons.Reaper);
    }

    /// <summary>The boss, four metres of rock, whose banners show the colour of his mutation; see <see cref="Mutations"/>.</summary>
    public static Blueprint Warlord()
    {
        var plan = Roster.StoneGiant();
        for (var i = 0; i < plan.Pieces.Count; i++)
            plan.Pieces[i] = plan.Pieces[i] with { Paint = plan.Pieces[i].Paint with { Livery = LiveryShare } };
        var (body, iron) = (plan.Skeleton, new Paint(Dyes.Iron * 1.1f, Shine: .5f));
        return plan.Add(Regalia.SwordCrown(body, iron, new(Dyes.Steel, Shine: 1)))
            .Add(Regalia.ShieldPauldron(body, Dyes.Iron).InLivery(.55f))
            .Add(Regalia.Banners(body, Dyes.Wood, default).Select((piece, i) => i % 2 == 1 ? piece.InLivery(1.1f) : piece));
    }

    private static Blueprint Shaded(this Blueprint plan)
    {
        for (var i = 0; i < plan.Pieces.Count; i++)
        {
            var (piece, paint) = (plan.Pieces[i], plan.Pieces[i].Paint);
            // What glows, such as eyes, stays bright.
            if (paint.Glow == 0)
                plan.Pieces[i] = piece with
                {
                    Paint = paint with
                    {
                        Colour = paint.Colour * Shade,
                        Brush = paint.Brush is { } brush ? (at, facing) => brush(at, facing) * Shade : null,
                    },
                };
        }
        return plan;
    }
}
