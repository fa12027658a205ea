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

    /// <summary>Most pixels of height for the places in a duel, whose players want to see the land over which they will fight.</summary>
    private const float HighestSeats = 100;

    /// <summary>Buttons of the places for bots. A duel has only the first.</summary>
    private static readonly string[] Seats = ["First Bot Slot", "Second Bot Slot", "Third Bot Slot"];

    private static readonly (int Width, int Height, string Name)[] Shapes =
        [(1920, 1080, "landscape"), (1080, 2340, "portrait"), (1920, 1080, "landscape-return")];

    private static bool IsOut => !MatchLobby.Instance.IsActive && Shown is { Page: LobbyPage.Challenges, IsBusy: false };

    private IEnumerator<Wait> Practise()
    {
        // A players' build is started without the name of a scene.
        if (Has(InPlayersBuild) && Game.Scene.Name != PvPArenaCatalog.Duel) Game.Load(PvPArenaCatalog.Duel);
        yield return Wait.For(Until(() => Shown is not null, "authored PvP scene composition", BattleTime));
        yield return Wait.For(LookInEveryShape("01-initial-ui", "01-initial"));
        Tell("POINTER_MODE");
        yield return Wait.For(Press("Refresh", "Refresh feedback", static () => Shown?.Words == "Challenge list refreshed."));
        Tell("INTERACTIVE_UI_PASS");
        yield return Wait.For(Press(
            "Play Bot", "local authored-slot bot lobby",
            static () => Shown is { Session.BotLobby: { IsActive: true, CanConfigure: true } }, BattleTime));
        Tell("LOBBY_READY");
        yield return Wait.For(LookInEveryShape("02-bot-lobby", "02-lobby"));
        var bots = Shown!.Session.BotLobby.Slots.Count - 1;
        foreach (var (index, seat) in Seats.Take(bots).Index())
            yield return Wait.For(Press(seat, "authored bot slot", () => Shown!.Session.BotLobby.Slots[index + 1].IsBot));
        yield return Wait.For(Until(static () => Shown!.Session.BotLobby.CanStart, "start eligibility"));
        Tell("BOTS_RESERVED");
        if (Height("BotLobbyRoot") is var height && (height <= 0 || bots == 1 && height > HighestSeats))
            throw new InvalidOperationException($"Bot controls consumed {height:0.#} px vertically.");
        yield return Wait.For(LookInEveryShape("02-bot-seated", "02-seated"));
        yield return Wait.For(Press("Start Practice", "practice match to begin", static () => Match.IsRunning));
        if (Height("BotLobbyRoot") > 0) throw new InvalidOperationException("Bot configuration remained over the running match.");
        yield return Wait.For(Until(
            () => Find.All<BotSeat>().Count(static bot => bot.Decisions > 0) == bots, "every strategic bot to complete a decision tick", BattleTime));
        Tell("MATCH_AND_BOT_TICK_PASS");
        yield return Wait.For(LookInEveryShape("03-practice-match", "03-match"));
        yield return Wait.For(LookAtRanges());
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
        yield return Wait.For(LookInEveryShape("05-return-flow", "05-return"));
        yield return Wait.For(Press("Map", "Map scene navigation", static () => Game.Scene.Name == CampaignScenes.Map, BattleTime));
        Tell("MAP_NAVIGATION_PASS");
        yield return Wait.For(Look("06-map-scene"));
        Tell("POINTER_PASS");
    }

    /// <summary>Returns the height of a part of the panel, or 0 if it isn't there.</summary>
    private static float Height(string piece) => Find.All<Box>().FirstOrDefault(box => box.Name == piece).OrNull()?.Size.Y ?? 0;

    /// <summary>
    /// Photographs the lobby. With "-pvpBotSmokeResizeSequence" it does so on a tall screen as well, and again on a wide one, to see
    /// whether everything finds its place.
    /// </summary>
    /// <param name="group">Beginning of the names of these further pictures.</param>
    private IEnumerator<Wait> LookInEveryShape(string checkpoint, string group)
    {
        yield return Wait.For(Look(checkpoint));
        if (!Has("-pvpBotSmokeResizeSequence")) yield break;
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
