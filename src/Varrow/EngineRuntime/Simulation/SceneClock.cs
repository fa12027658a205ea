using SharedKernel.Time;

namespace Varrow.EngineRuntime;

/// <summary>The clock of a scene, for the rules: it runs at the scene's pace and stands still with it.</summary>
public sealed class SceneClock(Component owner) : IClock
{
    public double NowSeconds => SceneSimulation.TimePrecise(owner);
}
