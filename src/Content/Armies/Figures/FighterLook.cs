using Content.Armies.BakedPoses;

namespace Content.Armies.Figures;

/// <summary>How fighters of one kind look and move.</summary>
public sealed class FighterLook(BodyToBake body)
{
    /// <summary>The looks of all kinds, in the order of <see cref="FighterKind"/>.</summary>
    public static readonly FighterLook[] All = [.. Enum.GetValues<FighterKind>().Select(Create)];

    public BodyToBake Body => body;

    /// <summary>A second body for those who come in numbers. The others differ only in size and dye.</summary>
    public BodyToBake? OtherBody { get; init; }

    /// <summary>Share of the fighters who have the second body.</summary>
    public float OtherShare { get; init; }

    /// <summary>Factor on the size of the body. Thralls and slingers come from the roguelike, where men are a tenth smaller.</summary>
    public float Size { get; init; } = 1;

    /// <summary>Chance that the fighter doesn't stagger when he is hit.</summary>
    public float Steadiness { get; init; } = .35f;

    /// <summary>Factor on the length of the bar that shows his health. The stronger the foe, the longer his bar.</summary>
    public float BarLength { get; init; } = 1;

    public static FighterLook Of(FighterKind kind) => All[(int)kind];

    private static FighterLook Create(FighterKind kind) => kind switch
    {
        FighterKind.Builder => new(new("builder", WarriorBodies.Builder, BattleAnimations.Builder, Triangles: 2600)),
        FighterKind.Archer => new(new("archer", WarriorBodies.Archer, BattleAnimations.Archer, 2600) { Props = Archery.Draw }),
        FighterKind.Swordsman => new(Swordsman("swordsman", cloaked: false))
        {
            OtherBody = Swordsman("swordsman 1", cloaked: true), OtherShare = .4f,
        },
        FighterKind.Thrall => new(Thrall("thrall", 0)) { OtherBody = Thrall("thrall 1", 1), OtherShare = .45f, Size = 1.1f },
        FighterKind.Slinger => new(new("slinger", FoeBodies.Slinger, BattleAnimations.Slinger, 2000)
        {
            CoarserTriangles = [500, 350, 200, 60, 35, 20],
        })
        {
            Size = 1.1f,
        },
        FighterKind.Reaper => new(new("reaper", FoeBodies.Reaper, BattleAnimations.Reaper, 2600)) { Steadiness = .85f, BarLength = 1.4f },
        FighterKind.Warlord => new(new("warlord", FoeBodies.Warlord, BattleAnimations.Giant, 3600)
        {
            CoarserTriangles = [1200, 800, 420, 150, 80, 40],
        })
        {
            Steadiness = 1, BarLength = 3,
        },
    };

    private static BodyToBake Swordsman(string name, bool cloaked) =>
        new(name, () => WarriorBodies.Swordsman(cloaked), BattleAnimations.Swordsman, Triangles: 2800)
        {
            // The last suffice for his shield as well.
            CoarserTriangles = [500, 350, 200, 60, 40, 24],
        };

    private static BodyToBake Thrall(string name, int variant) =>
        new(name, () => FoeBodies.Thrall(variant), BattleAnimations.Thrall, Triangles: 2000);
}
