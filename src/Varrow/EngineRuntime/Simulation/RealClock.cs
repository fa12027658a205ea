using SharedKernel.Time;

namespace Varrow.EngineRuntime;

/// <summary>Real time, which no pause stops.</summary>
public sealed class RealClock : IClock
{
    public double NowSeconds => Clock.RealNowPrecise;
}
