namespace Harness.Roguelike;

/// <summary>How a game gets its hero into a session of several, has him play there, and leaves it for the next.</summary>
internal static class PartySeat
{
    private const float HostRests = 2, GuestRests = 10;

    /// <summary>Whether this game plays with others, and so needs the same time as they.</summary>
    public static bool IsWanted => Switches.Party.On || Switches.Match.On;

    /// <summary>This game's own hero in the session.</summary>
    public static HeroNetwork? Own => Find.All<HeroNetwork>().FirstOrDefault(static hero => hero.Net.IsMine);

    private static string Sides => $"server={RoguelikeNetworkManager.Host is not null} client={RoguelikeNetworkManager.IsRemoteClient}";

    /// <summary>To be asked every frame, for the host may not be there yet: whether the own hero stands in a session.</summary>
    public static bool Take(Action<RoguelikeGameController> ask)
    {
        if (!RoguelikeNetworkManager.IsNetworkActive && Find.First<RoguelikeGameController>() is { State: RunState.Title } game) ask(game);
        return Own != null;
    }

    /// <summary>Goes on asking until the hero stands there.</summary>
    public static IEnumerator<Wait> AskFor(RunDriver driver, Action<RoguelikeGameController> ask, float patience, string tooLate) =>
        Patiently.Until(() => Take(ask) && driver.IsReady(), patience, () => tooLate);

    /// <summary>A guest's bot presses buttons for the host to hear.</summary>
    public static void LetBotPlay(bool seekChests, BotProfile profile)
    {
        var hero = Own!.Get<PlayerController>()!;
        Give(new BotCommandSource(hero, seekChests, profile));
    }

    /// <summary>Lets something else press the buttons of this game's hero.</summary>
    public static void Give(IPlayerCommandSource? player)
    {
        var own = Own!;
        if (RoguelikeNetworkManager.IsRemoteClient) own.LocalSampler = player;
        else own.Get<PlayerController>()!.CommandSource = player;
    }

    /// <summary>Ends the session the way that COOPAGAIN asks for, and comes back when another can begin.</summary>
    public static IEnumerator<Wait> Leave(RunDriver driver, bool hosts)
    {
        var (how, old) = (Switches.CoopAgain.Word, driver.Controller);
        driver.LogEvent($"coopagain: {how} (gameover={old != null && old.IsGameOver} {Sides})");
        if (hosts) yield return Wait.RealSeconds(HostRests);
        if (old != null) End(old, how);
        while (old != null || !driver.IsReady()) yield return Wait.Frame;
        driver.Controller!.CloseHome();
        driver.LogEvent($"coopagain: fresh scene state={driver.Controller.State} {Sides}");
        // The old session must be over before anybody looks for the new one.
        if (!hosts) yield return Wait.RealSeconds(GuestRests);
    }

    private static void End(RoguelikeGameController run, string how)
    {
        if (how == "home") run.ReturnHome();
        else if (how is "restart" or "") run.Restart();
        else
        {
            GameTime.Reset();
            Game.Load(Game.Scene.Name);
        }
    }
}
