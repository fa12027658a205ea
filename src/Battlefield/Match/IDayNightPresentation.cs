using Domain.Match.DayNight;

namespace Battlefield.Match;

/// <summary>Something that looks different by night.</summary>
public interface IDayNightPresentation
{
    void BindCycle(IDayNightReadModel source);
}
