using Battlefield.Land.Places;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>
    /// Small groups of strong foes attack along each shore in turn, with enough time between them for warriors to walk round the lake.
    /// Cannons come early along the eastern shore, and the northern camp strengthens the attacks along the western one.
    /// </summary>
    private static BattleTable KezenoyAm => new("KezenoyAm")
    {
        Place = new("Kezenoy Am", Spot: new(-24, 27), Height: 21, Bend: -6),
        Towers = [new(10, 6), new(18, 6), new(7, 5), new(23, 6), new(5, 11), new(22, 13), new(9, 16), new(19, 16)],
        Gates = [new(14, 0)],

        Village = new(StartingGold: 3600, GoldPerSecond: 14, KillRewardMultiplier: .0013f, Health: 100),
        PointsPerWaveMultiplier = 16,
        RecruitmentBatches = [1, 5, 20],
        Camps =
        [
            new("western", new(7, 22))
            {
                Spawner = AttackingSpawner(graceSeconds: 40, secondsBetweenWaves: 120,
                    Raid(1, Thralls(count: 6, health: 250, damage: 8)),
                    Raid(3, Thralls(8, 800, 11)),
                    Wave(5, Boss(health: 150000), Thralls(10, 3400, 16), Reapers(count: 2, health: 7000, toWarriors: 30, toTowers: 38)),
                    Wave(8, Thralls(14, 17000, 20), Reapers(5, 30000, 36, 46))),
            },
            new("northern", new(14, 22))
            {
                Spawner = AttackingSpawner(graceSeconds: 165, secondsBetweenWaves: 240,
                    Raid(1, Thralls(4, 250, 8), Slingers(count: 2, health: 200, toWarriors: 8, toTowers: 8)),
                    Wave(4, Thralls(7, 4000, 17), Slingers(6, 1600, 13, 12))),
            },
            new("eastern", new(21, 22))
            {
                Spawner = AttackingSpawner(graceSeconds: 120, secondsBetweenWaves: 120,
                    Wave(0, Cannons(count: 1, health: 1500)),
                    Raid(1, Thralls(6, 300, 9)),
                    Raid(3, Thralls(8, 900, 11), Cannons(1, 2300)),
                    Wave(5, Thralls(9, 4000, 16), Cannons(3, 7000)),
                    Wave(7, Thralls(12, 14000, 19), Cannons(5, 22000))),
            },
        ],

        Chapter = new(
            guideConstruction: false, title: "KEZENOY AM · THE MOUNTAIN LAKE",
            arrival: "All three mountain camps are already sending veteran raiders. This siege demands major camp upgrades. Defend both shores "
            + "from the start.",
            tactic: "Reinforcements must travel around the lake while every camp attacks. Invest in permanent damage, attack speed, health and "
            + "income upgrades to hold both shores."),

        // The highest village: a blue lake, pale grass, first snow and clear air.
        Country = new()
        {
            Theme = new()
            {
                Name = "KezenoyAm", SunColor = new(1, .86f, .7f), SunIntensity = 1.35f, SunEuler = new(29, 98, 0),
                AmbientSky = new(.44f, .56f, .74f), AmbientEquator = new(.4f, .45f, .54f), AmbientGround = new(.2f, .2f, .2f),
                    FogColor = new(.7f, .75f, .82f), SkyTint = new(.44f, .58f, .8f), FogDensity = .001f,
                GroundTint = new(.46f, .47f, .3f), DryColor = new(.62f, .57f, .4f), MossColor = new(.4f, .43f, .28f),
                    DirtColor = new(.52f, .47f, .41f),
                Season = new() { Snow = .3f, Leaves = .5f, Mist = 0, Glow = .7f },
            },
            Seed = 33, RimSlopes = new(1.2f, 1, .4f, 1), Ruggedness = 3, BoulderShare = .85f, Rock = new(.37f, .385f, .42f), SnowLine = 3.3f,
                WaterHeight = -.25f, DeepWaterColour = new(.012f, .07f, .11f), WoodShare = .4f, LeafLitter = .15f,
            BrackenColour = new(.47f, .33f, .2f), BrackenShare = .4f,
            Landmarks = [(Landmark.Islet, 2), (Landmark.Boats, 2), (Landmark.Fold, 3), (Landmark.Crypts, 1), (Landmark.Homestead, 1),
                (Landmark.Flock, 2)],
            Groves = [new(["Fir_C", "Fir_B"], Density: .6f, Lowest: 1, Highest: 4, Stony), new(["Fir_C"], .45f, 1, 3, Heath)],
        },
    };
}
