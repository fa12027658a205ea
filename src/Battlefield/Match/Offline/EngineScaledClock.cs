using SharedKernel.Time;

namespace Battlefield.Match.Offline;

/// <summary>The game's own time, which slows down and stops with it.</summary>
public sealed class EngineScaledClock : IClock
{
    public double NowSeconds => Clock.NowPrecise;
}
