namespace Application.Match.Bots;

/// <summary>A place to send warriors to, as the bot's side sees it.</summary>
public enum BotTargetKind
{
    NeutralTower = 0,
    OwnedTower = 1,
    HostileTower = 2,
    OwnedVillage = 3,
    HostileVillage = 4,
}
