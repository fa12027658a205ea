using Battlefield.Land.Places;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>
    /// Many Thralls come by the western road, and a few Slingers by the eastern one, where only higher towers reach them. The sleeping
    /// camp beside the eastern road stops the Slingers once it is captured. If it wakes, it is a third enemy at the gate.
    /// </summary>
    private static BattleTable ItumKali => new("ItumKali")
    {
        Place = new("Itum-Kali", Spot: new(31, 0), Height: 10, Bend: 5.5f),
        Towers = [new(12, 8), new(16, 9), new(9, 10), new(6, 11), new(19, 13), new(4, 15)],
        Gates = [new(23, 4)],

        Village = new(StartingGold: 2900, GoldPerSecond: 6, KillRewardMultiplier: .02f, Health: 100),
        PointsPerWaveMultiplier = 9,
        RecruitmentBatches = [1, 5, 20],
        TowerRequirements =
            [new(Builders: 8, Archers: 1, Swordsmen: 1), new(14, 6, 5), new(45, 12, 12), new(130, 30, 50), new(300, 50, 150), new(1000, 75, 200)],
        Camps =
        [
            new("western", new(3, 18))
            {
                Spawner = AttackingSpawner(graceSeconds: 45, secondsBetweenWaves: 42,
                    Wave(1, Thralls(count: 8, health: 45, damage: 6)),
                    Wave(5, Thralls(13, 90, 8)),
                    Wave(10, Boss(health: 12000, toVillage: 40), Thralls(21, 200, 10)),
                    Wave(15, Thralls(30, 400, 12))),
            },
            new("eastern", new(18, 17))
            {
                Spawner = AttackingSpawner(graceSeconds: 100, secondsBetweenWaves: 56,
                    Wave(1, Slingers(count: 2, health: 70, toWarriors: 5, toTowers: 8)),
                    Wave(5, Slingers(3, 150, 7, 9)),
                    Wave(8, Slingers(4, 290, 9, 11)),
                    Wave(12, Slingers(6, 540, 12, 13), Cannons(count: 1, health: 2500))),
            },
            new("middle", new(16, 11))
            {
                AggroTowerLevels = 4,
                Garrison = new(Builders: 3, Archers: 3, Swordsmen: 6),
                ArrowDamage = 40,
                ArrowCount = 3,
                Spawner = SleepingSpawner(graceSeconds: 30, secondsBetweenWaves: 55,
                    Wave(1, Thralls(4, 120, 8)),
                    Wave(10, Thralls(12, 800, 14), Reapers(count: 3, health: 3000, toWarriors: 36, toTowers: 48))),
            },
        ],

        Chapter = new(
            guideConstruction: true, title: "ITUM KALI · HOLD THE APPROACHES",
            arrival: "The watch must hold more ground now. Scout the roads to the village, then place garrisons where the raiders must pass.",
            tactic: "A captured enemy camp stops sending waves and becomes a forward rally point. Select it to inspect the forces needed to take it."),

        // Gorges of ochre rock with straw and thorn bushes, and a low sun between them.
        Country = new()
        {
            Theme = new()
            {
                Name = "ItumKali", SunColor = new(1, .76f, .5f), SunIntensity = 1.35f, SunEuler = new(26, 62, 0),
                AmbientSky = new(.44f, .48f, .6f), AmbientGround = new(.24f, .18f, .12f), FogColor = new(.86f, .68f, .5f),
                    FogDensity = .0013f,
                GroundTint = new(.46f, .43f, .25f), DryColor = new(.56f, .46f, .31f), MossColor = new(.39f, .41f, .25f),
                    DirtColor = new(.64f, .55f, .45f),
                Season = new() { Leaves = .5f, Mist = 0 },
            },
            Seed = 21, RimSlopes = new(1.2f, .9f, .9f, 1), Ruggedness = 2.6f, BoulderShare = .65f, Rock = new(.6f, .43f, .31f), WoodShare = .34f,
                LeafLitter = .35f,
            Landmarks = [(Landmark.Terraces, 5), (Landmark.Crypts, 2), (Landmark.Homestead, 2), (Landmark.Fold, 1),
                (Landmark.Flock, 1), (Landmark.Cart, 1)],
            Groves = [new(["Pine_A", "Pine_B"], Density: .45f, Lowest: 0, Highest: 12, Stony), new(["Pine_B", "Pine_A"], .3f, 0, 12, Stony)],
        },
    };
}
