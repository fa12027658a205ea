using System.Diagnostics;
using Application.Game.Lobby;
using Battlefield.Match;
using Battlefield.Network;
using Engine.Canvas;
using Engine.Input;
using Engine.Networking;
using Engine.Numerics;

namespace Harness.Soak;

/// <summary>What restless players do in a match between several machines.</summary>
internal static class MatchDisturbances
{
    /// <summary>Seconds for which a host waits for a lost player, and a little more.</summary>
    private const float BeyondReconnectSeconds = 85;

    /// <summary>Seconds after which a player no longer waits for others.</summary>
    private const float LongestWait = 90;

    /// <summary>Seconds after which a player has had enough of a match. On a server it could last a quarter of an hour.</summary>
    private const float MaxMatchSeconds = 400;

    private static readonly Key[] Keys = [Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down, Key.Return, Key.Return];

    private static readonly (int Width, int Height)[] Screens = [(1280, 720), (1920, 1080), (1080, 2340), (640, 360), (2560, 1080)];

    public static readonly Disturbance[] All =
    [
        new("fills free places with bots", static () => HasGuests && MatchLobby.Instance.ReadBotLobby().CanConfigure, FillPlaces),
        new("loses the line for a while", static () => CanDisturbConnection, static dice => DegradeConnection(1, 0, dice.Between(.5f, 14))),
        new("loses the line for long", static () => CanDisturbConnection && IsRareMoment,
            static _ => DegradeConnection(1, 0, BeyondReconnectSeconds)),
        new("has a bad line", static () => CanDisturbConnection, static dice => DegradeConnection(
            dice.Between(0, .4f), dice.Between(0, .4f), dice.Between(3, 15))),
        new("returns to a lost match", static () => IsInArena && Reconnect != null, static dice => Tap(Reconnect!, dice)),
        new("breaks down", static () => IsPlaying && IsRareMoment, static _ => Steps.Do(Process.GetCurrentProcess().Kill)),
        new("gives orders as fast as fingers can", static () => IsPlaying, PressManyKeys),
        new("asks about leaving", static () => IsPlaying, static _ => PressKeys(Key.Escape, Key.Return)),
        new("gives up", static () => IsPlaying && (IsRareMoment || Clock.SceneNow > MaxMatchSeconds), static _ => PressKeys(
            Key.Escape, Key.Return, Key.Return)),
        new("presses a button", static () => IsOver, PressSomething),
        new("turns the window", static () => IsInArena, TurnWindow),
        new("speaks another language", static () => IsInArena, static dice => Steps.Do(
            () => UiLocalization.Select(dice.Pick(Enum.GetValues<UiLanguage>())))),
        new("closes the window", static () => IsOver || IsPlaying && IsRareMoment, static _ => Steps.Do(static () => Platform.Current.Quit())),
    ];

    /// <summary>Whether this program takes part in a match of a soak run, wherever its player is now.</summary>
    private static bool IsAsked => Platform.Current.Arguments.Contains("-account");

    private static bool IsInArena => IsAsked && Game.Scene.First<ArenaMatch>() != null;

    private static bool IsPlaying => IsInArena && Game.Scene.First<ArenaMatch>() is { IsRunning: true };

    private static bool CanDisturbConnection => IsPlaying && BadLine.Current is not null;

    /// <summary>Whether the player has seen the end of a match, or waits for one in vain.</summary>
    private static bool IsOver =>
        IsAsked && (Game.Scene.First<ArenaMatch>() is not { HasEnded: false } match || !match.IsRunning && Clock.SceneNow > LongestWait);

    private static bool HasGuests => Game.Scene.First<MatchHost>().OrNull()?.Server is { Connections.Count: > 1 };

    private static Button? Reconnect => Button.All.FirstOrDefault(static button => button.IsUsable && button.Name == "Reconnect");

    /// <summary>Whether to do something now that would soon end every match if it happened often.</summary>
    private static bool IsRareMoment => Random.Shared.Next(25) == 0;

    private static IEnumerator<Wait> FillPlaces(Dice dice)
    {
        foreach (var place in MatchLobby.Instance.ReadBotLobby().Slots.Where(static place => place.IsOpen).ToArray())
        {
            MatchLobby.Instance.ReserveBotSlot(place.Index);
            yield return Wait.RealSeconds(.2f);
        }
        MatchLobby.Instance.StartBotMatch();
    }

    private static IEnumerator<Wait> DegradeConnection(float loss, float delay, float seconds)
    {
        var line = BadLine.Current!;
        (line.Loss, line.RoundTrip) = (loss, 2 * delay);
        yield return Wait.RealSeconds(seconds);
        (line.Loss, line.RoundTrip) = (0, 0);
    }

    private static IEnumerator<Wait> TurnWindow(Dice dice)
    {
        var (width, height) = dice.Pick<(int, int)>(Screens);
        Screen.Resize(width, height);
        yield break;
    }

    private static IEnumerator<Wait> PressManyKeys(Dice dice)
    {
        for (var remaining = 40; remaining > 0; remaining--) yield return Wait.For(SoakInput.Press(dice.Pick(Keys)));
    }

    private static IEnumerator<Wait> PressKeys(params Key[] keys)
    {
        foreach (var key in keys) yield return Wait.For(SoakInput.Press(key));
    }

    private static IEnumerator<Wait> PressSomething(Dice dice)
    {
        var usable = Button.All.Where(static button => button.IsUsable).ToArray();
        if (usable.Length > 0) yield return Wait.For(Tap(dice.Pick(usable), dice));
    }

    private static IEnumerator<Wait> Tap(Button button, Dice dice) => SoakInput.Click(button, withFinger: !dice.Chance(.5f));
}
