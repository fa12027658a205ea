using Content.Armies.Films;
using Engine.Numerics;

namespace Content.Armies.Figures;

/// <summary>
/// All bodies that can take part in a battle: one for each <see cref="Kind"/>, in this order, and then further looks of some of them.
/// </summary>
public static class Cast
{
    public static readonly Extra[] All =
    [
        new("builder", Levy.Builder, Drills.Builder, null, 2600, 500, 350, 200, 60, 40, 20),
        new("archer", Levy.Archer, Drills.Archer, Archery.Draw, 2600, 500, 350, 200, 60, 40, 20),
        new("swordsman", static () => Levy.Swordsman(cloaked: false), Drills.Swordsman, null, 2800, 500, 350, 200, 60, 40, 20),
        new("thrall", static () => Horde.Thrall(0), Drills.Thrall, null, 2000, 500, 350, 200, 60, 40, 20),
        new("slinger", Horde.Slinger, Drills.Slinger, null, 2000, 500, 350, 200, 60, 35, 20),
        new("reaper", Horde.Reaper, Drills.Reaper, null, 2600, 500, 350, 200, 60, 40, 20),
        new("warlord", Horde.Warlord, Drills.Giant, null, 3600, 1200, 800, 420, 150, 80, 40),
        new("thrall 1", static () => Horde.Thrall(1), Drills.Thrall, null, 2000, 500, 350, 200, 60, 40, 20),
        new("swordsman 1", static () => Levy.Swordsman(cloaked: true), Drills.Swordsman, null, 2800, 500, 350, 200, 60, 40, 20),
    ];

    /// <summary>
    /// Returns the index of a body for a fighter. Thralls and swordsmen, who come in numbers, have two looks; the others differ only in
    /// size and dye.
    /// </summary>
    public static int Pick(Kind kind, Dice dice) => kind switch
    {
        Kind.Thrall when dice.Chance(.45f) => All.Length - 2,
        Kind.Swordsman when dice.Chance(.4f) => All.Length - 1,
        _ => (int)kind,
    };
}
