using Battlefield.Land.Places;
using Domain.Economy.Upgrades;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>Two villages, and between them a camp that attacks the player who provokes it.</summary>
    private static BattleTable PvPArena => new("PvPArena")
    {
        Towers = [new(6, 9), new(16, 9), new(4, 4), new(18, 4), new(9, 15), new(13, 15)],

        Village = new(StartingGold: 1800, GoldPerSecond: 4, KillRewardMultiplier: .05f, Health: 45),
        TowerYield = .55f,
        InheritPermanentUpgrades = false,
        FixedStats = default(Strengths).With(Strength.TowerDamage, .5f),
        Camps = [NeutralCamp("middle", new(11, 8))],

        // An open moor with old stones, as fair to one side as to the other.
        Country = new()
        {
            Theme = new()
            {
                Name = "PvPArena", SunEuler = new(30, 90, 0), SunIntensity = 1.3f, SunColor = new(1, .76f, .5f),
                    FogDensity = .0012f,
                GroundTint = new(.36f, .41f, .23f), DryColor = new(.52f, .48f, .31f), DirtColor = new(.56f, .48f, .39f),
                    Season = new() { Leaves = .6f, Mist = .1f },
            },
            Seed = 41, RimSlopes = new(.7f, .7f, .3f, .7f), WoodShare = .42f, WaterHeight = -.55f, DeepWaterColour = new(.04f, .085f, .085f),
            BrackenColour = new(.38f, .28f, .31f), BrackenShare = .5f,
            Landmarks = [(Landmark.Circle, 4), (Landmark.Fold, 2), (Landmark.Homestead, 1), (Landmark.Flock, 2),
                (Landmark.Cart, 1)],
            Groves = [new(["Birch_A", "Pine_A"], Density: .6f, Lowest: 1, Highest: 9, Heath), new(["Pine_A", "Pine_B"], .75f, 1, 9, Heath)],
        },
    };
}
