namespace Domain.Match.Rankings;

public enum LeaderboardMode
{
    Pve = 0,
    Pvp = 1,
}
