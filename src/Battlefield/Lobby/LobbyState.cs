using Application.Game.Lobby;
using Application.Match.Status;

namespace Battlefield.Lobby;

/// <summary>All that the lobby shows at a time.</summary>
/// <param name="Arena">The scene in which players meet.</param>
public sealed record LobbyState(string Arena, ChallengeBrowserReadModel Session)
{
    /// <summary>What was last done, or is being done.</summary>
    public string Said { get; init; } = "";

    /// <summary>That went wrong.</summary>
    public bool HasFailed { get; init; }

    /// <summary>Something is under way, and nothing else can be asked for.</summary>
    public bool IsBusy { get; init; }

    /// <summary>None before the match has told anything.</summary>
    public MatchStatusPresentationReadModel? Match { get; init; }

    public LobbyPage Page =>
        Session.BotLobby.IsActive ? LobbyPage.Practice
        : Session.SessionActive ? LobbyPage.Match
        : Session.CanReconnect ? LobbyPage.Recovery
        : LobbyPage.Challenges;

    /// <summary>The player has a village to lead and no eyes for anything else.</summary>
    public bool IsFighting => TellsOfMatch is { Phase: MatchStatusPhase.Running };

    public bool HasEnded => TellsOfMatch is { Phase: MatchStatusPhase.Ended };

    public string Words =>
        MissesRival ? "Someone else waits. Leave to meet them"
        : TellsOfMatch is { } match ? Tell(match)
        : Page == LobbyPage.Practice && !IsBusy && !HasFailed ? $"{Practice} — unranked"
        : Said.Length > 0 ? Said : Session.Status;

    private bool MissesRival => Session.MissesRival && !IsBusy && !HasFailed && Match?.Phase is null or MatchStatusPhase.WaitingForPlayers;

    private string Practice => PvPArenaCatalog.IsFourSlot(Arena) ? PvPArenaCatalog.Caption(Arena) : "Practice";

    private MatchStatusPresentationReadModel? TellsOfMatch => Page == LobbyPage.Match && !IsBusy && !HasFailed ? Match : null;

    private static string Tell(MatchStatusPresentationReadModel match) => match switch
    {
        { Phase: MatchStatusPhase.Running } => "Challenge underway.",
        { Phase: MatchStatusPhase.Paused } => "Opponent disconnected. Match paused.",
        { Phase: MatchStatusPhase.Ended, HasOutcome: false } => "Challenge ended.",
        { Phase: MatchStatusPhase.Ended } => match.Victory ? "Victory." : "Defeat.",
        _ => "Awaiting opponent.",
    };
}

public interface ILobbyView
{
    void Show(LobbyState state);
}
