using Application.Game.Lobby;
using Application.Match.Status;

namespace Battlefield.Lobby;

/// <summary>Everything that the lobby shows at a time.</summary>
/// <param name="Arena">The scene in which players meet.</param>
public sealed record LobbyState(string Arena, ChallengeBrowserReadModel Session)
{
    /// <summary>Message about the action that is running or ran last.</summary>
    public string Message { get; init; } = "";

    /// <summary>Whether that action has failed.</summary>
    public bool HasFailed { get; init; }

    /// <summary>Whether an action is running, during which no other can be started.</summary>
    public bool IsBusy { get; init; }

    /// <summary>State of the match; null before the match has reported any.</summary>
    public MatchStatusPresentationReadModel? Match { get; init; }

    public LobbyPage Page =>
        Session.BotLobby.IsActive ? LobbyPage.Practice
        : Session.SessionActive ? LobbyPage.Match
        : Session.CanReconnect ? LobbyPage.Recovery
        : LobbyPage.Challenges;

    /// <summary>Whether the match is running, so that the player needs the whole screen for his village.</summary>
    public bool IsFighting => TellsOfMatch is { Phase: MatchStatusPhase.Running };

    public bool HasEnded => TellsOfMatch is { Phase: MatchStatusPhase.Ended };

    public string Words =>
        MissesRival ? "Someone else waits. Leave to meet them"
        : TellsOfMatch is { } match ? Tell(match)
        : Page == LobbyPage.Practice && !IsBusy && !HasFailed ? $"{Practice} — unranked"
        : Message.Length > 0 ? Message : Session.Status;

    private bool MissesRival => Session.ShouldJoinRival && !IsBusy && !HasFailed && Match?.Phase is null or MatchStatusPhase.WaitingForPlayers;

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
