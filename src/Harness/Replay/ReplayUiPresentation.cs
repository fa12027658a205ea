using Battlefield.Campaign;
using Battlefield.Hud;
using Battlefield.Lobby;
using Battlefield.Match;
using Battlefield.Network;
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
    };

    private static SceneObject? shown;

    public static void Apply(string fixture)
    {
        if (Fixtures.TryGetValue(fixture, out var show)) show();
        else if (fixture.StartsWith("account-", StringComparison.Ordinal)) throw new ArgumentException("Unknown account fixture.");
        else ShowLobby(fixture);
    }

    private static void ShowLobby(string fixture)
    {
        var lobby = Find.First<LobbyPanel>() ?? throw new InvalidOperationException("Open the arena before applying a PvP visual fixture.");
        // The page that was shown before would cover the lobby.
        if (shown != null) shown.Destroy();
        if (fixture.StartsWith("pvp-status-", StringComparison.Ordinal) && !MatchLobby.Instance.IsActive)
            throw new InvalidOperationException("Enter a match before previewing its status presentation.");
        if (fixture == "pvp-status-current") lobby.RefreshMatch();
        else lobby.Show(LobbyStates.All.TryGetValue(fixture, out var state) ? state : throw new ArgumentException("Unknown PvP fixture."));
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
        _ = new MatchOver(
            Page("Enter an arena before previewing how a match ends."), won, won ? "Victory!" : "Defeat",
            MatchVerdict.DescribeEnd(won ? "Aslan" : "", VillageFate.Stormed));
    }

    private static void Account(string status = "", bool signedIn = false, bool busy = false)
    {
        var panel = Find.All<AccountPanel>().FirstOrDefault(static panel => panel.IsOpen).OrNull()
            ?? throw new InvalidOperationException("Open the account panel before applying its visual fixture.");
        panel.Render(new(true, signedIn, default, Mail, status), busy);
    }
}
