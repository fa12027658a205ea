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

/// <summary>
/// The time by which this program waits for others. They can't reach it while it stands still, so that time is left out.
/// </summary>
public sealed class WaitingClock : IClock
{
    /// <summary>Most seconds that a frame adds.</summary>
    private const float LongestFrame = 1;

    public double NowSeconds { get; private set; }

    /// <summary>Must be called in each frame.</summary>
    public void Advance() => NowSeconds += MathF.Min(Clock.RealDelta, LongestFrame);
}
