using Battlefield.Economy.Loot;

namespace Samples.Scenes;

/// <summary>Drops loot at random places, up to a limit in each wave.</summary>
public sealed class LootExample : Component
{
    private int currentWave, dropCount;
    private double nextSpawnTime;

    /// <summary>The loot that is dropped. Without it nothing is.</summary>
    public Template? Loot { get; set; }

    public IReadOnlyList<Transform> SpawnPoints { get; set; } = [];

    public int MaxLootDrops { get; set; } = 5;

    /// <summary>Seconds from one drop to the next.</summary>
    public float SpawnRate { get; set; } = 10;

    /// <summary>Drops loot at once, even beyond the wave's limit.</summary>
    public void ManualSpawnLootDrop()
    {
        if (Loot is null || SpawnPoints.Count == 0) return;
        var position = SpawnPoints[Chance.Whole(0, SpawnPoints.Count)].Position;
        SimulationSpawnComponent.Ensure(Owner).Spawn(Loot, position, Rotations.About(Vector3.UnitY, Chance.Whole(0, 360)));
        dropCount++;
    }

    public void AdvanceWave()
    {
        currentWave++;
        dropCount = 0;
        if (Find.First<LootRewards>() is not { } rewards) return;
        rewards.SetCurrentWave(currentWave);
        Log.Info($"Advanced to wave {currentWave}");
    }

    protected override void OnStart()
    {
        nextSpawnTime = Clock.Now + SpawnRate;
        if (Find.First<LootRewards>() is { } rewards) rewards.SetCurrentWave(currentWave);
    }

    protected override void OnUpdate()
    {
        if (Clock.Now < nextSpawnTime || dropCount >= MaxLootDrops) return;
        ManualSpawnLootDrop();
        nextSpawnTime = Clock.Now + SpawnRate;
    }
}
