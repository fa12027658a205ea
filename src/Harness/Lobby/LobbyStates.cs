using Application.Game.Lobby;
using Application.Match.Status;
using Battlefield.Lobby;

namespace Harness.Lobby;

/// <summary>All states in which a player may see the lobby, by name.</summary>
public static class LobbyStates
{
    private const string Endpoint = "arena.example:7777", Calm = "Face me if you dare";

    /// <summary>Title by a player who tries to add colours, size and a second line.</summary>
    private const string Bold = "<size=90><color=#ff0000>ALL TOWERS ARE MINE</color></size>\nand your village too, before the sun goes down";

    private static readonly BotLobbySlotReadModel
        Me = new(0, "a", "me", false, true) { Name = "Ida", IsOwn = true }, Friend = new(1, "b", "friend", false, true) { Name = "Beka" };

    public static readonly IReadOnlyDictionary<string, LobbyState> All = new Dictionary<string, LobbyState>(StringComparer.Ordinal)
    {
        ["pvp-browser"] = Open(0, "Ready."),
        ["pvp-one-challenge"] = Open(1, "Challenge list refreshed."),
        ["pvp-three-challenges"] = Open(3, "Challenge list refreshed."),
        ["pvp-five-challenges"] = Open(5, "Challenge list refreshed."),
        ["pvp-busy"] = Open(3) with { IsBusy = true, Message = "Waiting for a match worker." },
        ["pvp-failed"] = Open(3) with { HasFailed = true, Message = "No match worker became available within 30 seconds." },
        ["pvp-recovery"] = new(PvPArenaCatalog.Duel, new(false, "Disconnected from match. Reconnect to resume.", null, true, Endpoint, false, null)),
        ["pvp-practice"] = Practice(PvPArenaCatalog.Duel, Me, new(1, "b", "", false, false)),
        ["pvp-practice-ready"] = Practice(PvPArenaCatalog.Duel, Me, Bot(1)),
        ["pvp-practice-rival"] = Practice(PvPArenaCatalog.Duel, Me, Friend),
        ["pvp-practice-challenger"] = Practice(PvPArenaCatalog.Duel, Me with { IsOwn = false }, Friend with { IsOwn = true }),
        ["pvp-practice-teams"] = Practice(PvPArenaCatalog.TwoVsTwo, Me, Friend, Bot(2), new(3, "d", "", false, false)),
        ["pvp-practice-ready-teams"] = Practice(
            PvPArenaCatalog.OneVsTwoVsOne, Me, Bot(1), Friend with { Index = 2 }, Bot(3)),
        ["pvp-practice-guest"] = Practice(
            PvPArenaCatalog.FreeForAll, Me with { Name = Bold, IsOwn = false }, Friend with { IsOwn = true },
            Bot(2), new(3, "d", "", false, false)),
        ["pvp-waiting"] = Joined("Awaiting opponent."),
        ["pvp-status-waiting"] = Joined(MatchStatusPhase.WaitingForPlayers),
        ["pvp-status-running"] = Joined(MatchStatusPhase.Running),
        ["pvp-status-paused"] = Joined(MatchStatusPhase.Paused),
        ["pvp-status-ended"] = Joined(MatchStatusPhase.Ended),
    };

    private static LobbyState Open(int challenges, string status = "") => new(PvPArenaCatalog.Duel, new(
        false, status, Enumerable.Range(1, challenges).Select(static i =>
            new ChallengeReadModel(i, i switch { 2 => "This valley belongs to the mountain watch", 3 => Bold, 4 => "", _ => Calm }, Endpoint)
            {
                HostName = i == 4 ? "" : "Ida",
            }),
        false, "", true, null));

    private static BotLobbySlotReadModel Bot(int place) => new(place, $"{place}", "bot", true, true);

    private static LobbyState Practice(string arena, params BotLobbySlotReadModel[] seats) => new(
        arena, new(true, "Connected.", null, false, "", false, new(true, seats[0].IsOwn, seats.All(static seat => !seat.IsOpen), seats)));

    private static LobbyState Joined(string status) => new(PvPArenaCatalog.Duel, new(true, status, null, false, "", false, null));

    private static LobbyState Joined(MatchStatusPhase phase) => Joined("Connected.") with { Match = new(phase, false, false) };
}
