namespace Application.Community;

public enum RankingPeriod
{
    All = 0,
    Month = 1,
    Week = 2,
    Today = 3,
}
