using Engine;
using Engine.Numerics;
using Roguelike.Developer;
using Roguelike.Foes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

public sealed class SurgeTests : IDisposable
{
    private readonly Valley valley = new();

    public void Dispose()
    {
        DeveloperSettings.Wave.Set(null);
        DeveloperSettings.Difficulty.Set(null);
        valley.Dispose();
    }

    /// <summary>Slingers come a few at a time. Those who waited for their turn held up all the surges after theirs.</summary>
    [Fact]
    public void A_wave_goes_on_while_nobody_hunts_its_slingers()
    {
        DeveloperSettings.Wave.Set("4");
        DeveloperSettings.Difficulty.Set("4");
        // With this seed the wave has twelve slingers among its foes.
        Chance.Seed(11);
        Valley.Run.StartRun();
        Valley.Run.Hero!.Health!.SetCurrentAndMaxHealth(1e6f, 1e6f);
        for (var frame = 0; frame < 70 * 60; frame++)
        {
            Game.Step();
            foreach (var foe in Find.All<Foe>())
            {
                if (foe.Kind.IsRanged) foe.Get<HealthComponent>()!.SetCurrentAndMaxHealth(1e6f, 1e6f);
                else foe.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
            }
        }
        Assert.Equal(12, Valley.Run.Waves!.AliveCount);
    }
}
