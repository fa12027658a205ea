using Engine;
using Varrow.EngineRuntime;

namespace Varrow.Tests.EngineRuntime;

public sealed class SceneSimulationTests : IDisposable
{
    private readonly SceneObject match = new("match");
    private readonly SceneSimulation simulation;

    public SceneSimulationTests()
    {
        Clock.FixedFrameSeconds = .1f;
        simulation = match.Add<SceneSimulation>();
        simulation.Initialize(match.Scene);
    }

    public void Dispose() => match.DestroyNow();

    [Fact]
    public void A_new_simulation_stands_still_until_it_gets_a_pace()
    {
        var start = SceneSimulation.Time(simulation);
        Game.Step();
        Assert.True(SceneSimulation.IsPaused(simulation));
        Assert.Equal(start, SceneSimulation.Time(simulation));
        simulation.SetScale(2);
        Game.Step();
        Assert.Equal(.2f, SceneSimulation.Time(simulation) - start, 1e-4f);
    }

    [Fact]
    public void A_wait_never_ends_while_its_scene_is_paused()
    {
        simulation.SetScale(1);
        var waiting = simulation.Run(SceneSimulation.Wait(simulation, .15f));
        Game.Step();
        simulation.SetScale(0);
        var shortest = simulation.Run(SceneSimulation.Wait(simulation, 0));
        for (var i = 0; i < 5; i++) Game.Step();
        Assert.Equal((false, false), (waiting.IsDone, shortest.IsDone));
        simulation.SetScale(1);
        Game.Step();
        Assert.Equal((true, true), (waiting.IsDone, shortest.IsDone));
    }

    [Fact]
    public void A_scene_has_one_clock_and_refuses_an_impossible_pace()
    {
        Assert.Throws<InvalidOperationException>(() => match.Add<SceneSimulation>().Initialize(match.Scene));
        Assert.Throws<ArgumentOutOfRangeException>(() => simulation.SetScale(float.NaN));
    }
}
