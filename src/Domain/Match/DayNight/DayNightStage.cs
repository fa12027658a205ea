namespace Domain.Match.DayNight;

public enum DayNightStage
{
    Day = 0,
    Dusk = 1,
    Night = 2,
    Dawn = 3,
}
