using Battlefield.Land.Places;
using Battlefield.Match.Waves;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>
    /// All three roads are attacked at the same time, at first by few foes and later by Reapers, with long pauses between. A tower's
    /// first level takes few people and its higher ones many, so several low towers hold better than one high tower.
    /// </summary>
    private static BattleTable Veduchi => new("Veduchi")
    {
        Place = new("Veduchi", Spot: new(7, -19), Height: 6.5f, Bend: -5),
        Towers = [new(5, 7), new(9, 8), new(15, 6), new(5, 12), new(12, 12), new(19, 10)],
        Gates = [new(11, 0)],

        Village = new(StartingGold: 2000, GoldPerSecond: 20, KillRewardMultiplier: .0085f, Health: 100),
        TowerYield = .4f,
        PointsPerWaveMultiplier = 13,
        HelpStartsExpanded = true,
        TowerRequirements =
            [new(Builders: 4, Archers: 2, Swordsmen: 1), new(50, 7, 5), new(100, 14, 12), new(180, 30, 50), new(300, 50, 150), new(1000, 75, 200)],
        Camps =
        [
            new("western", new(3, 15)) { Spawner = AllAtOnce(Boss(health: 16000, toVillage: 25)) },
            new("northern", new(10, 18)) { Spawner = AllAtOnce() },
            new("eastern", new(18, 14)) { Spawner = AllAtOnce() },
        ],

        Chapter = new(
            guideConstruction: true, title: "VEDUCHI · A WIDER WATCH",
            arrival: "Word of your watch has reached Veduchi. Raise towers along the approaches; one strong position cannot cover every road.",
            tactic: "Give each approach its own watch. Use the troop multiplier to send larger groups, and keep gold for reinforcements."),

        // Steep, damp land under dark firs, with mist between the trunks.
        Country = new()
        {
            Theme = new()
            {
                Name = "Veduchi", SunColor = new(1, .84f, .64f), SunIntensity = 1.3f, SunEuler = new(33, 135, 0),
                AmbientSky = new(.42f, .54f, .64f), AmbientEquator = new(.37f, .42f, .44f), FogColor = new(.6f, .68f, .7f),
                    SkyTint = new(.5f, .63f, .72f), FogDensity = .002f,
                GroundTint = new(.3f, .39f, .23f), DryColor = new(.44f, .45f, .28f), MossColor = new(.27f, .35f, .22f),
                    DirtColor = new(.4f, .34f, .26f),
                Season = new() { Leaves = .6f, Mist = .5f, Wet = .5f, Glow = .6f },
            },
            Seed = 14, RimSlopes = new(.9f, .5f, -.6f, .5f), Rock = new(.46f, .48f, .47f), SnowLine = 8, WoodShare = .68f, LeafLitter = .3f,
                WaterHeight = 1.2f, DeepWaterColour = new(.02f, .04f, .035f),
            BrackenColour = new(.45f, .29f, .15f), BrackenShare = .5f,
            Landmarks = [(Landmark.Felling, 3), (Landmark.Homestead, 1), (Landmark.Fold, 2), (Landmark.Circle, 1),
                (Landmark.Cart, 2), (Landmark.Flock, 1)],
            Groves = [new(["Fir_A", "Fir_B", "Fir_A", "Fir_C"], Density: .95f, Lowest: 0, Highest: 9, Damp),
                new(["Fir_B", "Fir_C", "Fir_A", "Birch_A"], .85f, 0, 9, Damp)],
        },
    };

    private static SpawnerSettings AllAtOnce(params EnemyTypeConfig[] boss) => AttackingSpawner(graceSeconds: 75, secondsBetweenWaves: 80,
        Raid(1, Thralls(count: 3, health: 37, damage: 8)),
        Raid(2, Thralls(5, 53, 8)),
        Raid(3, Reapers(count: 2, health: 400, toWarriors: 22, toTowers: 28)),
        Raid(4, Thralls(8, 110, 9)),
        Wave(6, [.. boss, Thralls(6, 380, 11), Reapers(3, 1600, 28, 36)]),
        Wave(9, Thralls(8, 1600, 12), Reapers(6, 6400, 32, 42)));
}
