using Battlefield.Land.Places;
using Domain.Economy.Upgrades;

namespace Battlefield.Battles;

internal static partial class BattleRows
{
    /// <summary>Four villages, and two camps that attack the player who provokes them.</summary>
    private static BattleTable PvPCrossroads => new("PvPCrossroads")
    {
        Towers =
        [
            new(13, 4), new(20, 11), new(11, 20), new(4, 11), new(16, 4), new(20, 16),
            new(8, 20), new(4, 8), new(13, 9), new(15, 13), new(11, 15), new(9, 11),
        ],

        Village = new(StartingGold: 1800, GoldPerSecond: 5, KillRewardMultiplier: .05f, Health: 34),
        InheritPermanentUpgrades = false,
        FixedStats = default(Strengths).With(Strength.TowerDamage, .5f),
        Camps = [NeutralCamp("northern", new(19, 19)), NeutralCamp("southern", new(5, 5))],

        // A hill with pines where four roads meet, in the red light before sunset.
        Country = new()
        {
            Theme = new()
            {
                Name = "PvPCrossroads", SunColor = new(1, .66f, .42f), SunIntensity = 1.35f, SunEuler = new(28, 70, 0),
                    FogColor = new(.78f, .62f, .54f), FogDensity = .0013f,
                GroundTint = new(.43f, .44f, .23f), DryColor = new(.53f, .46f, .3f), DirtColor = new(.6f, .5f, .41f),
                Season = new() { Leaves = .75f, Mist = .08f },
            },
            Seed = 52, RimSlopes = new(.6f, .6f, .3f, .6f), Rock = new(.58f, .5f, .44f), WoodShare = .45f,
            Landmarks = [(Landmark.Terraces, 4), (Landmark.Crypts, 2), (Landmark.Homestead, 2), (Landmark.Orchard, 2),
                (Landmark.Cart, 2), (Landmark.Flock, 1)],
            Groves = [new(["Pine_A", "Pine_B", "Oak_B"], Density: .75f, Lowest: 1, Highest: 9, Hedge), new(["Oak_B", "Rowan_A"], .6f, 1, 9, Hedge)],
        },
    };
}
