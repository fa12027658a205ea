using Battlefield.Campaign.Story;
using Battlefield.Land.Places;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>
    /// The tutorial: two weak camps, of which the eastern one sleeps until the player has three tower levels, and towers that need only a few
    /// people each. Its raids end even if the player has provoked a camp, since a beginner might neither take it nor lose his village.
    /// </summary>
    private static BattleTable Tutorial => new("Tutorial")
    {
        Towers = [new(6, 5), new(8, 6)],
        Gates = [new(7, 0)],

        Village = new(StartingGold: 300, GoldPerSecond: 6, KillRewardMultiplier: .2f, Health: 30),
        PointsPerWaveMultiplier = 1,
        // The last row is only the room in the highest towers, so they stop at level 3.
        TowerRequirements = [new(Builders: 1, Archers: 1, Swordsmen: 1), new(2, 2, 2), new(3, 3, 3), new(4, 4, 4)],
        RecruitmentBatches = [1],
        InheritPermanentUpgrades = false,
        HelpStartsExpanded = true,
        Camps =
        [
            new("western", new(3, 12))
            {
                Garrison = new(Builders: 3, Archers: 3, Swordsmen: 3),
                Spawner = AttackingSpawner(graceSeconds: 75, secondsBetweenWaves: 45,
                    Wave(1, Thralls(count: 2, health: 40, damage: 5)),
                    Wave(6, Thralls(4, 50, 5))) with { StopsAfterLastWave = true },
            },
            new("eastern", new(12, 12))
            {
                AggroTowerLevels = 3,
                Garrison = new(Builders: 3, Archers: 3, Swordsmen: 3),
                Spawner = AttackingSpawner(graceSeconds: 30, secondsBetweenWaves: 45,
                    Wave(1, Thralls(2, 40, 5)),
                    Wave(4, Thralls(4, 50, 5))) with { StopsAfterLastWave = true },
            },
        ],

        Chapter = new(
            guideConstruction: true, title: "TUTORIAL · THE FIRST WATCH",
            arrival: "Select either ruined tower. Send one Builder, one Archer and one Swordsman to raise it. Gold arrives slowly, so recruit one "
            + "warrior at a time.",
            tactic: "Fill each tower's three troop requirements to upgrade it. Both towers stop at level 3. The second camp wakes at 3 total owned "
            + "tower levels. Survive both camps' short raids to finish.",
            tacticTitle: "TWO TOWERS · THREE LEVELS")
        {
            Replacements =
            [
                new(NarrativeBeat.TowerUpgraded, "THE WATCH GROWS STRONGER",
                    "Your tower has grown stronger. Fill the next three requirements to reach level 3, the maximum in this tutorial. Prepare the "
                    + "second tower too."),
                new(NarrativeBeat.RaiseTower, "STONE BY STONE",
                    "Tap BUILDER, ARCHER and SWORD once each. When all three reach this ruin, it becomes your first tower."),
                new(NarrativeBeat.Upgrade, "PREPARE THE NEXT WATCH",
                    "Recruit one warrior per tap. Fill the three requirements to upgrade. Towers stop at level 3 here; try bringing both towers to "
                    + "that level."),
            ],
        },

        // A sheltered glade with birches and rowans in soft light.
        Country = new()
        {
            Theme = new()
            {
                Name = "Tutorial", SunColor = new(1, .79f, .52f), SunIntensity = 1.25f, SunEuler = new(30, 105, 0),
                GroundTint = new(.35f, .42f, .22f), DirtColor = new(.49f, .42f, .32f), DryColor = new(.52f, .49f, .3f),
                    MossColor = new(.36f, .43f, .21f), FogDensity = .0012f,
                Season = new() { Leaves = .9f, Mist = .1f, Glow = .8f },
            },
            Seed = 5, RimSlopes = new(.8f, .7f, -.3f, .7f), FieldShare = .3f, WoodShare = .52f,
            Landmarks = [(Landmark.Orchard, 1), (Landmark.Fold, 1), (Landmark.Circle, 1), (Landmark.Flock, 1),
                (Landmark.Cart, 1)],
            Groves = [new(["Birch_A", "Birch_B", "Birch_A", "Rowan_A"], Density: .85f, Lowest: 0, Highest: 4, Hedge),
                new(["Fir_B", "Fir_C", "Birch_A"], .85f, 1, 9, Damp)],
        },
    };
}
