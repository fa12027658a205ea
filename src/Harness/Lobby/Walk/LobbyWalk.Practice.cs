using Application.Game.Lobby;
using Application.Match.Status;
using Battlefield.Campaign;
using Battlefield.Lobby;
using Battlefield.Network;
using Engine.Canvas;

namespace Harness.Lobby.Walk;

// A player who finds no opponent: he plays against a bot, makes a challenge, and leaves.
public sealed partial class LobbyWalk
{
    private const float BattleTime = 30;
    private const string AfterChallenge = "05-return";

    /// <summary>Buttons of the places for bots. A duel has only the first.</summary>
    private static readonly string[] Seats = ["First Bot Slot", "Second Bot Slot", "Third Bot Slot"];

    private static readonly (int Width, int Height, string Name)[] Shapes =
        [(1920, 1080, "landscape"), (1080, 2340, "portrait"), (1920, 1080, "landscape-return")];

    private static bool IsOut => !MatchLobby.Instance.IsActive && Shown is { Page: LobbyPage.Challenges, IsBusy: false };

    private static bool IsPointerWalk => Has("-pvpBotPointerTest");

    private IEnumerator<Wait> Practise()
    {
        yield return Wait.For(Until(() => Shown is not null, "authored PvP scene composition", BattleTime));
        yield return Wait.For(LookInEveryShape("01-initial-ui", "01-initial"));
        if (IsPointerWalk) Tell("POINTER_MODE");
        yield return Wait.For(Press("Refresh", "Refresh feedback", static () => Shown?.Words == "Challenge list refreshed."));
        Tell("INTERACTIVE_UI_PASS");
        yield return Wait.For(OpenBotLobby());
        Tell("LOBBY_READY");
        yield return Wait.For(LookInEveryShape("02-bot-lobby", "02-lobby"));
        var bots = Shown!.Session.BotLobby.Slots.Count - 1;
        foreach (var (index, seat) in Seats.Take(bots).Index())
            yield return Wait.For(Press(seat, "authored bot slot", () => Shown!.Session.BotLobby.Slots[index + 1].IsBot));
        yield return Wait.For(Until(static () => Shown!.Session.BotLobby.CanStart, "start eligibility"));
        Tell("BOTS_RESERVED");
        yield return Wait.For(StartPractice());
        yield return Wait.For(Until(
            () => Find.All<BotSeat>().Count(static bot => bot.Decisions > 0) == bots, "every strategic bot to complete a decision tick", BattleTime));
        Tell("MATCH_AND_BOT_TICK_PASS");
        yield return Wait.For(LookInEveryShape("03-practice-match", "03-match"));
        yield return Wait.For(Press("Leave Match", "practice match withdrawal", static () => IsOut, step: "leave-practice"));
        yield return Wait.For(Press(
            "Create Challenge", "human challenge creation or capacity feedback",
            // A host of three others sees their places while he waits.
            () => bots == 1
                ? Shown is { Page: LobbyPage.Match, Match.Phase: MatchStatusPhase.WaitingForPlayers }
                : Shown is { Page: LobbyPage.Practice, IsBusy: false },
            BattleTime));
        Tell("CHALLENGE_UI_PASS");
        yield return Wait.For(LookInEveryShape("04-challenge-open", "04-challenge"));
        yield return Wait.For(Press(
            bots == 1 ? "Leave Match" : "Leave", "human challenge withdrawal", static () => IsOut, step: "leave-challenge"));
        yield return Wait.For(LookInEveryShape("05-return-flow", AfterChallenge));
        yield return Wait.For(Press("Map", "Map scene navigation", static () => Game.Scene.Name == CampaignScenes.Map, BattleTime));
        yield return Wait.For(Look(IsPointerWalk ? "06-map-scene" : "09-map-scene"));
        Tell("MAP_NAVIGATION_PASS");
        if (IsPointerWalk) Tell("POINTER_PASS");
    }

    private IEnumerator<Wait> OpenBotLobby() => Press(
        "Play Bot", "local authored-slot bot lobby", static () => Shown is { Session.BotLobby: { IsActive: true, CanConfigure: true } },
        BattleTime);

    private IEnumerator<Wait> StartPractice() => Press("Start Practice", "practice match to begin", static () => Match.IsRunning);

    /// <summary>
    /// Photographs the lobby. With "-pvpBotSmokeResizeSequence" it does so on a tall screen as well, and again on a wide one, to see
    /// whether everything finds its place. Without "-pvpBotPointerTest" that is done only once, after the challenge.
    /// </summary>
    /// <param name="group">Beginning of the names of these further pictures.</param>
    private IEnumerator<Wait> LookInEveryShape(string checkpoint, string group)
    {
        yield return Wait.For(Look(checkpoint));
        if (!Has("-pvpBotSmokeResizeSequence") || !IsPointerWalk && group != AfterChallenge) yield break;
        var usualSize = (Screen.Width, Screen.Height);
        foreach (var (width, height, name) in Shapes)
        {
            Screen.Resize(width, height);
            yield return Wait.For(Look($"{group}-live-{name}"));
        }
        Screen.Resize(usualSize.Width, usualSize.Height);
        yield return Wait.Frame;
    }
}
