using Domain.Forces;
using Domain.Match.DayNight;

namespace Application.Match.Night;

/// <summary>Makes waves come faster at night.</summary>
public sealed class NightWavePressure : IWavePressure
{
    public const double DefaultIntervalMultiplier = .7;

    private readonly IDayNightReadModel cycle;
    private readonly double nightIntervalMultiplier;

    public NightWavePressure(IDayNightReadModel cycle, double nightIntervalMultiplier = DefaultIntervalMultiplier)
    {
        if (!(nightIntervalMultiplier is > 0 and <= 1)) throw new ArgumentOutOfRangeException(nameof(nightIntervalMultiplier));
        (this.cycle, this.nightIntervalMultiplier) = (Arguments.Required(cycle), nightIntervalMultiplier);
    }

    public double IntervalMultiplier => cycle.Read().Stage == DayNightStage.Night ? nightIntervalMultiplier : 1;
}
