namespace Harness.Roguelike;

/// <summary>Brings this game's hero into a session of several games, lets a bot play him there, and leaves the session again.</summary>
internal static class PartySeat
{
    private const float HostRests = 2, GuestRests = 10;

    /// <summary>Whether this game plays with others, and so must run in real time as they do.</summary>
    public static bool IsWanted => Switches.Party.On || Switches.Match.On;

    /// <summary>This game's own hero in the session, or null.</summary>
    public static HeroNetwork? Own => Find.All<HeroNetwork>().FirstOrDefault(static hero => hero.Identity.IsMine);

    private static string Sides => $"server={RoguelikeNetworkManager.Host is not null} client={RoguelikeNetworkManager.IsRemoteClient}";

    /// <summary>
    /// Asks to enter a session, and returns whether the own hero stands in one. Must be called in every frame, since the host may not
    /// be there yet.
    /// </summary>
    public static bool Take(Action<RoguelikeGameController> requestEntry)
    {
        if (!RoguelikeNetworkManager.IsNetworkActive && Find.First<RoguelikeGameController>() is { State: RunState.Title } game) requestEntry(game);
        return Own != null;
    }

    /// <summary>Asks to enter a session until the hero stands there.</summary>
    public static IEnumerator<Wait> EnterSession(RunDriver driver, Action<RoguelikeGameController> requestEntry, float timeout, string timeoutText) =>
        Polling.Until(() => Take(requestEntry) && driver.IsReady(), timeout, () => timeoutText);

    /// <summary>Lets a bot control this game's hero. The buttons of a guest's bot are sent to the host.</summary>
    public static void LetBotPlay(bool seekChests, BotProfile profile)
    {
        var own = Own!;
        var hero = own.Get<PlayerController>()!;
        BotCommandSource bot = new(hero, seekChests, profile);
        if (RoguelikeNetworkManager.IsRemoteClient) own.LocalSampler = bot;
        else hero.CommandSource = bot;
    }

    /// <summary>Ends the session in the way that COOPAGAIN asks for, and waits until another can begin.</summary>
    public static IEnumerator<Wait> Leave(RunDriver driver, bool hosts)
    {
        var (way, oldRun) = (Switches.CoopAgain.Word, driver.Controller);
        driver.LogEvent($"coopagain: {way} (gameover={oldRun != null && oldRun.IsGameOver} {Sides})");
        if (hosts) yield return Wait.RealSeconds(HostRests);
        if (oldRun != null) End(oldRun, way);
        while (oldRun != null || !driver.IsReady()) yield return Wait.Frame;
        driver.Controller!.CloseHome();
        driver.LogEvent($"coopagain: fresh scene state={driver.Controller.State} {Sides}");
        // The old session must be over before a guest looks for the new one.
        if (!hosts) yield return Wait.RealSeconds(GuestRests);
    }

    private static void End(RoguelikeGameController run, string way)
    {
        if (way == "home") run.ReturnHome();
        else if (way is "restart" or "") run.Restart();
        else
        {
            GameTime.Reset();
            Game.Load(Game.Scene.Name);
        }
    }
}
