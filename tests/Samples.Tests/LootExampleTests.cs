using Engine;
using Samples.Scenes;

namespace Samples.Tests;

public sealed class LootExampleTests : IDisposable
{
    public LootExampleTests() => Clock.FixedFrameSeconds = .1f;

    public void Dispose() => Clock.FixedFrameSeconds = 0;

    [Fact]
    public void Each_wave_has_its_own_loot_and_more_can_be_requested()
    {
        var example = new SceneObject("Loot").Add<LootExample>();
        var drops = 0;
        (example.Loot, example.SpawnPoints, example.MaxLootDrops, example.SpawnRate) = (new("Drop", _ => drops++), [example.Transform], 2, 1);
        Run(5);
        Assert.Equal(2, drops);
        example.ManualSpawnLootDrop();
        Assert.Equal(3, drops);
        example.AdvanceWave();
        Run(.2f);
        Assert.Equal(4, drops);
        example.Owner.Destroy();
    }

    private static void Run(float seconds)
    {
        for (var frame = 0; frame < seconds * 10; frame++) Game.Step();
    }
}
