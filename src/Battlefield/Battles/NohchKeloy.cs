using Battlefield.Land.Places;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>
    /// The middle and eastern camps take turns, with ever more Slingers behind their Thralls. Towers with eight levels together wake the
    /// western camp, whose foes run round the ravine by the outer road. At the start, the player can't afford the people who would
    /// capture that camp.
    /// </summary>
    private static BattleTable NohchKeloy => new("NohchKeloy")
    {
        Place = new("Nohch Keloy", Spot: new(2, 13), Height: 16, Bend: 6),
        Towers = [new(13, 8), new(17, 8), new(11, 10), new(12, 15), new(21, 11), new(5, 8), new(9, 4)],
        Gates = [new(14, 0)],

        Village = new(StartingGold: 2800, GoldPerSecond: 5, KillRewardMultiplier: .0042f, Health: 100),
        PointsPerWaveMultiplier = 9,
        RecruitmentBatches = [1, 5, 20],
        TowerRequirements =
            [new(Builders: 5, Archers: 1, Swordsmen: 1), new(9, 4, 3), new(18, 8, 6), new(150, 22, 40), new(300, 50, 150), new(1000, 75, 200)],
        Camps =
        [
            new("middle", new(11, 20))
            {
                Spawner = AttackingSpawner(graceSeconds: 35, secondsBetweenWaves: 64,
                    Wave(1, Thralls(count: 5, health: 120, damage: 8)),
                    Wave(4, Thralls(9, 300, 9), Slingers(count: 2, health: 200, toWarriors: 8, toTowers: 8)),
                    Wave(8, Boss(health: 45000), Thralls(18, 1200, 14), Slingers(9, 700, 11, 10)),
                    Wave(13, Thralls(28, 5500, 17), Slingers(15, 2500, 15, 12))),
            },
            new("eastern", new(22, 20))
            {
                Spawner = AttackingSpawner(graceSeconds: 67, secondsBetweenWaves: 64,
                    Raid(1, Runners(count: 5, health: 110, damage: 8)),
                    Wave(4, Thralls(9, 300, 9), Slingers(2, 200, 8, 8)),
                    Wave(8, Thralls(18, 1200, 14), Slingers(9, 700, 11, 10)),
                    Wave(13, Thralls(28, 5500, 17), Slingers(15, 2500, 15, 12))),
            },
            new("western", new(3, 19))
            {
                AggroTowerLevels = 8,
                IsFlank = true,
                Garrison = new(Builders: 10, Archers: 10, Swordsmen: 20),
                Spawner = SleepingSpawner(graceSeconds: 90, secondsBetweenWaves: 60,
                    Wave(1, Runners(4, 110, 8)),
                    Wave(4, Runners(9, 320, 9)),
                    Wave(10, Runners(25, 2400, 14))),
            },
        ],

        Chapter = new(
            guideConstruction: false, title: "NOHCH KELOY · THE RAVINE",
            arrival: "Two camps attack separate valleys from the start. Seven tower sites cover three approaches; no single position can hold "
            + "every road. At 8 total owned tower levels, the western flank wakes.",
            tactic: "Spread your garrisons across the west, middle and east approaches. Keep a defense by the outer western road before your "
            + "towers reach 8 total levels."),

        // Slate and heather at the edge of a misty ravine, where dusk comes early.
        Country = new()
        {
            Theme = new()
            {
                Name = "NohchKeloy", SunColor = new(1, .75f, .58f), SunIntensity = 1.5f, SunEuler = new(24, 112, 0),
                AmbientSky = new(.42f, .45f, .62f), AmbientEquator = new(.36f, .36f, .45f), FogColor = new(.62f, .54f, .58f),
                    SkyTint = new(.46f, .48f, .66f), FogDensity = .002f,
                GroundTint = new(.36f, .38f, .25f), DryColor = new(.47f, .43f, .33f), MossColor = new(.33f, .34f, .26f),
                    DirtColor = new(.5f, .45f, .41f),
                Season = new() { Leaves = .4f, Mist = .08f, Glow = 1.2f },
            },
            Seed = 30, RimSlopes = new(.9f, .7f, -.7f, .6f), Ruggedness = 1.8f, BoulderShare = .6f, Rock = new(.4f, .4f, .45f), WaterHeight = -3.4f,
                DeepWaterColour = new(.03f, .05f, .06f), SnowLine = 9, WoodShare = .36f,
            BrackenColour = new(.38f, .27f, .32f), BrackenShare = .6f,
            Landmarks = [(Landmark.Crypts, 4), (Landmark.Circle, 1), (Landmark.Homestead, 1), (Landmark.Terraces, 2),
                (Landmark.Fold, 1), (Landmark.Flock, 1), (Landmark.Cart, 1)],
            Groves = [new(["Birch_B", "Birch_A", "Pine_B"], Density: .6f, Lowest: 2, Highest: 9, Heath),
                new(["Pine_A", "Birch_B", "Pine_B"], .6f, 2, 9, Heath)],
        },
    };
}
