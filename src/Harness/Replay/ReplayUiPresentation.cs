using Application.Match.Status;
using Battlefield.Campaign;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Content.Armies;
using Harness.Lobby;
using RewardChoice = Battlefield.Hud.RewardChoice;

namespace Harness.Replay;

/// <summary>Shows a dialog in one of its states without playing up to it. Only the picture changes, not the state of the game.</summary>
public static class ReplayUiPresentation
{
    /// <summary>Sample results of a battle, and the layer of the page that shows them.</summary>
    private const int Waves = 12, Points = 1500, Conquest = 250, AboveAll = 50;
    private const string Mail = "watch@tower.example";

    private static readonly string[] Rewards = ["Fortify: Health +50%", "Honka: Attack +20%", "Deshi: Income +50%"];

    private static readonly Dictionary<string, Action> Fixtures = new(StringComparer.Ordinal)
    {
        ["results-victory"] = static () => End(won: true),
        ["results-defeat"] = static () => End(won: false),
        ["match-victory"] = static () => EndMatch(won: true),
        ["match-defeat"] = static () => EndMatch(won: false),
        ["reward-options"] = static () =>
        {
            RewardChoice choice = new(Page("Enter gameplay before preparing reward choices."));
            choice.Show(Rewards);
            choice.Lay(Screen.IsPortrait);
        },
        ["account-signed-in"] = static () => Account(signedIn: true),
        ["account-busy"] = static () => Account(busy: true),
        ["account-connection-error"] = static () => Account("Request failed; check your connection and try again."),
        ["pvp-status-current"] = ShowMatch,
    };

    private static SceneObject? shown;

    public static void Apply(string fixture)
    {
        if (LobbyStates.All.TryGetValue(fixture, out var lobby)) Show(lobby);
        else if (Fixtures.TryGetValue(fixture, out var show)) show();
        else
        {
            var known = string.Join(", ", Fixtures.Keys.Concat(LobbyStates.All.Keys));
            throw new ArgumentException($"Unknown fixture \"{fixture}\". There are: {known}");
        }
    }

    /// <summary>Shows the lobby in a given state, whether there is a session or not.</summary>
    private static void Show(LobbyState state)
    {
        if (Find.First<Commander>() is null) throw new InvalidOperationException("Open an arena before previewing the lobby.");
        // The page that was shown before would cover the lobby.
        if (shown != null) shown.Destroy();
        (Find.First<LobbyPanel>() ?? new SceneObject("Lobby").Add<LobbyPanel>()).Show(state);
    }

    /// <summary>Shows the real state of the current battle.</summary>
    private static void ShowMatch()
    {
        var match = Find.First<Commander>()?.OfflineMatch
            ?? throw new InvalidOperationException("Enter a match before previewing its status presentation.");
        // The match runs in this process, so its answer is ready at once.
        Show(LobbyStates.All["pvp-waiting"] with { Match = match.Queries.QueryAsync(new GetMatchStatusPresentationQuery()).AsTask().Result });
    }

    /// <summary>Creates a page above those of the battle, in place of the one shown before.</summary>
    private static Engine.Canvas.Box Page(string missingText)
    {
        if (Find.First<Commander>() is null) throw new InvalidOperationException(missingText);
        if (shown != null) shown.Destroy();
        var page = UiFactory.Page("Replay presentation", Screen.IsPortrait ? Screen.Width / 1080f : Screen.Height / 1536f, AboveAll);
        shown = page.Owner;
        return page;
    }

    private static void End(bool won)
    {
        var page = Page("Enter a gameplay scene before previewing results.");
        Clock.Scale = 0;
        new GameOver(page, won).Present(Waves, (Points, Points), (Conquest, Conquest));
    }

    private static void EndMatch(bool won)
    {
        MatchOver page = new(
            Page("Enter an arena before previewing how a match ends."), won, won ? "Victory!" : "Defeat",
            MatchVerdict.DescribeEnd(won ? "Aslan" : "", VillageFate.Stormed));
        page.ShowRematchState("Aslan wants to play again", possible: true);
    }

    private static void Account(string status = "", bool signedIn = false, bool busy = false)
    {
        var panel = Find.All<AccountPanel>().FirstOrDefault(static panel => panel.IsOpen).OrNull()
            ?? throw new InvalidOperationException("Open the account panel before applying its visual fixture.");
        panel.Render(new(true, signedIn, default, Mail, status), busy);
    }
}
