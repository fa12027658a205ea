using SharedKernel.Time;

namespace Varrow.EngineRuntime;

/// <summary>The clock of a scene, for the rules. It runs at the scene's pace and stops with it.</summary>
public sealed class SceneClock(Component owner) : IClock
{
    public double NowSeconds => SceneSimulation.Time(owner);
}

/// <summary>Real time, which no pause stops.</summary>
public sealed class RealClock : IClock
{
    public double NowSeconds => Clock.RealNow;
}
