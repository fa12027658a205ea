using SharedKernel.Time;

namespace Varrow.EngineRuntime;

/// <summary>The clock of a scene, for the rules: it runs at the scene's pace and stands still with it.</summary>
public sealed class SceneClock(Component owner) : IClock
{
    public double NowSeconds => SceneSimulation.Time(owner);
}

/// <summary>Real time, which no pause stops.</summary>
public sealed class RealClock : IClock
{
    public double NowSeconds => Clock.RealNow;
}
