using Content.Armies.BakedPoses;
using Engine.Numerics;

namespace Content.Armies.Figures;

/// <summary>
/// All bodies that can take part in a battle: one for each <see cref="FighterKind"/>, in this order, and then further looks of some of them.
/// </summary>
public static class BattleBodies
{
    public static readonly BodyToBake[] All =
    [
        // The last numbers are the triangles in each degree of detail.
        new("builder", WarriorBodies.Builder, BattleAnimations.Builder, null, 2600, 500, 350, 200, 60, 40, 20),
        new("archer", WarriorBodies.Archer, BattleAnimations.Archer, Archery.Draw, 2600, 500, 350, 200, 60, 40, 20),
        new("swordsman", static () => WarriorBodies.Swordsman(cloaked: false), BattleAnimations.Swordsman, null, 2800, 500, 350, 200, 60, 40, 20),
        new("thrall", static () => FoeBodies.Thrall(0), BattleAnimations.Thrall, null, 2000, 500, 350, 200, 60, 40, 20),
        new("slinger", FoeBodies.Slinger, BattleAnimations.Slinger, null, 2000, 500, 350, 200, 60, 35, 20),
        new("reaper", FoeBodies.Reaper, BattleAnimations.Reaper, null, 2600, 500, 350, 200, 60, 40, 20),
        new("warlord", FoeBodies.Warlord, BattleAnimations.Giant, null, 3600, 1200, 800, 420, 150, 80, 40),
        new("thrall 1", static () => FoeBodies.Thrall(1), BattleAnimations.Thrall, null, 2000, 500, 350, 200, 60, 40, 20),
        new("swordsman 1", static () => WarriorBodies.Swordsman(cloaked: true), BattleAnimations.Swordsman, null, 2800, 500, 350, 200, 60, 40, 20),
    ];

    /// <summary>
    /// Returns the index of a body for a fighter. Thralls and swordsmen, who come in numbers, have two looks; the others differ only in
    /// size and dye.
    /// </summary>
    public static int Pick(FighterKind kind, Dice dice) => kind switch
    {
        FighterKind.Thrall when dice.Chance(.45f) => All.Length - 2,
        FighterKind.Swordsman when dice.Chance(.4f) => All.Length - 1,
        _ => (int)kind,
    };
}
