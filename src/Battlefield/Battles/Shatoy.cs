using Battlefield.Land.Places;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>
    /// A tower takes few people, and so does the small camp between it and the village. No tower covers that camp's road, so players
    /// learn here to capture camps, and can then take the others. A lone champion leaves the first loot.
    /// </summary>
    private static BattleTable Shatoy => new("Shatoy")
    {
        Place = new("Shatoy", Spot: new(-25, -24), Height: 4),
        Towers = [new(9, 7), new(10, 13), new(5, 11)],
        Gates = [new(9, 0)],

        Village = new(StartingGold: 950, GoldPerSecond: 4, KillRewardMultiplier: .068f, Health: 100),
        PointsPerWaveMultiplier = 12,
        HelpStartsExpanded = true,
        TowerRequirements =
            [new(Builders: 3, Archers: 1, Swordsmen: 1), new(8, 4, 3), new(20, 8, 8), new(50, 16, 20), new(120, 30, 50), new(300, 50, 100)],
        Camps =
        [
            new("western", new(3, 16))
            {
                Spawner = AttackingSpawner(graceSeconds: 80, secondsBetweenWaves: 42,
                    Wave(1, Thralls(count: 3, health: 40, damage: 5)),
                    Wave(3, Thralls(4, 50, 7)),
                    Wave(4, Boss(health: 900, toVillage: 10)),
                    Wave(5, Thralls(5, 60, 8)),
                    Wave(10, Boss(8000, 40), Thralls(10, 130, 11)),
                    Wave(14, Thralls(14, 240, 13))),
            },
            new("northern", new(11, 17))
            {
                AggroTowerLevels = 6,
                Garrison = new(Builders: 4, Archers: 4, Swordsmen: 8),
                Spawner = SleepingSpawner(graceSeconds: 40, secondsBetweenWaves: 45,
                    Wave(1, Thralls(4, 90, 8)),
                    Wave(6, Thralls(9, 230, 12))),
            },
            new("small", new(5, 7))
            {
                AggroTowerLevels = 4,
                Garrison = new(Builders: 2, Archers: 1, Swordsmen: 2),
                ArrowDamage = 5,
                ArrowCount = 1,
                Spawner = SleepingSpawner(graceSeconds: 40, secondsBetweenWaves: 50,
                    Raid(1, Thralls(2, 40, 5)),
                    Raid(8, Thralls(5, 140, 9))),
            },
        ],

        Chapter = new(
            guideConstruction: true, title: "SHATOY · THE FIRST WATCH",
            arrival: "The village has entrusted you with its first watch. Select a ruined tower to begin preparing the defenses.",
            tactic: "Our watch is taking shape. Fill a tower's Builders, Archers and Swords requirements to upgrade it automatically."),

        // A broad valley with a river and oaks in russet and gold: the warmest and richest land of the campaign.
        Country = new()
        {
            Theme = new()
            {
                Name = "Shatoy", SunColor = new(1, .75f, .48f), SunIntensity = 1.3f, SunEuler = new(24, 78, 0),
                    FogDensity = .0013f,
                GroundTint = new(.36f, .41f, .215f), DryColor = new(.51f, .48f, .3f), MossColor = new(.4f, .44f, .2f),
                    DirtColor = new(.53f, .44f, .32f),
                Season = new() { Leaves = .92f, Mist = .12f },
            },
            Seed = 8, RimSlopes = new(.8f, .6f, .3f, .8f), Rock = new(.46f, .43f, .39f), WaterHeight = -.55f, FieldShare = .52f,
                DeepWaterColour = new(.05f, .085f, .075f), WoodShare = .5f,
            Landmarks = [(Landmark.Orchard, 2), (Landmark.Boats, 1), (Landmark.Homestead, 1), (Landmark.Fold, 1),
                (Landmark.Flock, 2), (Landmark.Cart, 2)],
            Groves = [new(["Oak_A", "Oak_B", "Oak_A", "Rowan_A"], Density: .75f, Lowest: 0, Highest: 3, Hedge),
                new(["Oak_A", "Birch_A", "Birch_B"], .75f, 0, 4, Hedge), new(["Fir_A", "Oak_B", "Fir_B"], .75f, 3, 9, Damp)],
        },
    };
}
