using SharedKernel.Time;

namespace Varrow.EngineRuntime;

/// <summary>The clock on the wall, for the rules: nothing stops it.</summary>
public sealed class RealClock : IClock
{
    public double NowSeconds => Clock.RealNowPrecise;
}
