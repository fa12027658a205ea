namespace Application.Game.Lobby;

public enum GameChallengeFormat
{
    OneVsOne = 1,

    /// <summary>The arena says how many play and who stands with whom. Bots may take places.</summary>
    AuthoredSlots = 2,
}
