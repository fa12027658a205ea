namespace Roguelike.Run;

/// <summary>All upgrades of the home village, and what a run's stones are worth there.</summary>
public static class MetaCatalog
{
    public const string WarBand = "warband", Storage = "storage", Drill = "drill", Shashka = "shashka", Mail = "mail",
        KinBlades = "kin_blades", KinMail = "kin_mail", Hearth = "hearth", Bread = "bread", Tea = "tea";

    private const int StonePerGiant = 5, StonePerWave = 10, IncomeDivisor = 2;

    /// <summary>Levels of its upgrades by which the family tower gains a storey.</summary>
    private const int LevelsPerTier = 6;

    public static IReadOnlyList<MetaUpgrade> All { get; } =
    [
        new(WarBand, MetaBuilding.Tower, "War-band", "{0} kinsmen", Values: [3, 4, 5, 6], Costs: [110, 225, 375]),
        new(Storage, MetaBuilding.Tower, "Storeroom", "keep {0}%", Evenly(50, 100, levels: 10), [10, 15, 20, 25, 35, 40, 45, 50, 55, 60]),
        new(Drill, MetaBuilding.Tower, "Drill yard", "abilities +{0}% longer", Evenly(0, 100, 33), Every(10, step: 5, count: 33)),
        new(Shashka, MetaBuilding.Smithy, "Shashka", "+{0}% damage", Evenly(0, 100, 30),
            [
                20, 25, 35, 40, 50, 55, 70, 75, 80, 90, 100, 105, 110, 120, 130, 135, 140, 155, 160, 170, 175, 185, 190, 200, 205,
                215, 220, 230, 240, 250,
            ]),
        new(Mail, MetaBuilding.Smithy, "Mail coat", "-{0}% damage taken", Evenly(0, 40, 24),
            [15, 20, 30, 35, 40, 50, 55, 65, 70, 75, 80, 90, 100, 105, 110, 115, 125, 130, 140, 145, 150, 160, 165, 170]),
        new(KinBlades, MetaBuilding.Smithy, "Kinsmen's blades", "kin +{0}% damage", Evenly(0, 100, 28),
            [
                10, 20, 25, 30, 35, 40, 45, 50, 55, 65, 70, 75, 80, 85, 95, 100, 105, 110, 115, 125, 130, 135, 140, 145, 150, 160,
                165, 170,
            ]),
        new(KinMail, MetaBuilding.Smithy, "Kinsmen's mail", "kin +{0} health", Evenly(0, 100, 13),
            [10, 20, 25, 30, 35, 40, 45, 50, 55, 65, 70, 75, 80]),
        new(Hearth, MetaBuilding.Hearth, "Hearth", "+{0} health", Evenly(0, 200, 40), Every(10, 5, 40)),
        new(Bread, MetaBuilding.Hearth, "Bread for the road", "heal {0}% per road", Evenly(0, 50, 21),
            [10, 20, 25, 30, 35, 40, 45, 50, 55, 65, 70, 75, 80, 85, 95, 100, 105, 110, 115, 125, 130]),
        new(Tea, MetaBuilding.Hearth, "Mountain tea", "recharge +{0}% faster", Evenly(0, 50, 20), Every(10, 5, 20)),
    ];

    public static MetaUpgrade? ById(string? id) => All.FirstOrDefault(upgrade => upgrade.Id == id);

    public static IEnumerable<MetaUpgrade> Of(MetaBuilding building) => All.Where(upgrade => upgrade.Building == building);

    public static float Value(MetaSave? save, string id) => ById(id)?.Value(save?.Level(id) ?? 0) ?? 0;

    /// <summary>Returns the height of the family tower, from 0 to 3.</summary>
    public static int TowerTier(MetaSave save) => Math.Clamp(Of(MetaBuilding.Tower).Sum(upgrade => save.Level(upgrade.Id)) / LevelsPerTier, 0, 3);

    /// <summary>Returns the stones that a run earns, before its difficulty is taken into account. A boss's wave counts twice.</summary>
    public static int Haul(int thralls, int giants, int wavesCleared, int towerStones)
    {
        long waves = Math.Max(wavesCleared, 0);
        var sum = (waves + waves / WaveManager.BossEvery) * StonePerWave + Math.Max(thralls, 0) + Math.Max(towerStones, 0)
            + Math.Max(giants, 0) * (long)StonePerGiant;
        return (int)Math.Min(sum / IncomeDivisor, int.MaxValue);
    }

    /// <summary>Returns how much of a haul the storeroom keeps.</summary>
    public static int Kept(int haul, float keepPercent) =>
        (int)Math.Min(Math.Floor(Math.Clamp(keepPercent, 0, 100) * (double)Math.Max(haul, 0) / 100 + .0001), int.MaxValue);

    /// <summary>Returns the whole values of all levels, which grow by the same amount each time.</summary>
    private static float[] Evenly(float from, float to, int levels) =>
        [.. Enumerable.Range(0, levels + 1).Select(level => MathF.Round(from + (to - from) * level / levels))];

    private static int[] Every(int first, int step, int count) => [.. Enumerable.Range(0, count).Select(i => first + i * step)];
}
