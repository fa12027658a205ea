namespace Domain.Match.DayNight;

/// <summary>Tells the time of day of a match, wherever its clock runs.</summary>
public interface IDayNightReadModel
{
    DayNightSnapshot Read();
}
