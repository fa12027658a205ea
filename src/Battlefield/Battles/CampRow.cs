using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Domain.World.Generation;

namespace Battlefield.Battles;

/// <summary>An enemy camp of a map.</summary>
/// <param name="Cell">Column and row on the map, counted from its south-western corner.</param>
public sealed record CampRow(string Name, MapPoint Cell)
{
    /// <summary>Total of the player's tower levels at which the camp wakes; 0 if it never sleeps.</summary>
    public int AggroTowerLevels { get; init; }

    /// <summary>Whether its foes come by a road of their own, of which the narrator warns.</summary>
    public bool IsFlank { get; init; }

    /// <summary>People needed to capture the camp.</summary>
    public TradeCounts Garrison { get; init; } = new(10, 10, 20);

    /// <summary>Damage of each arrow that the camp shoots.</summary>
    public float ArrowDamage { get; init; } = 15;

    /// <summary>Number of arrows in a volley.</summary>
    public int ArrowCount { get; init; } = 2;

    /// <summary>Conquest points that the camp's captor keeps after the battle.</summary>
    public int ConquestPoints { get; init; } = 1;

    public required SpawnerSettings Spawner { get; init; }

    /// <summary>Applies this row to a camp that hasn't been created yet.</summary>
    public void SetUp(EnemyCamp camp)
    {
        (camp.AggroTowerLevels, camp.ConquestPointsReward) = (AggroTowerLevels, ConquestPoints);
        camp.Add<EnemySpawner>().Settings = Spawner;
        camp.Add<Garrison>().AuthoredRoom = Garrison;
        var archers = camp.Add<ShotStats>();
        (archers.Damage, archers.ProjectileCount) = (ArrowDamage, ArrowCount);
    }
}
