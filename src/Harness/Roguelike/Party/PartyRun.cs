using System.Globalization;

namespace Harness.Roguelike;

/// <summary>Plays a run that several games on one machine share: one hosts it, the others join, and a bot plays every hero.</summary>
internal sealed class PartyRun(RunDriver driver)
{
    private const float SeatPatience = 30, PartnerPatience = 40, FrailHealth = 30;

    public static bool IsWanted => Switches.Party.On;

    private static bool Hosts => Switches.Party.Is("host");

    private static int Heroes => SceneQuery.All<PlayerController>().Length;

    private static bool HasPartner => Heroes > 1;

    public static string? FindFallError(string text) =>
        text.Split(',').FirstOrDefault(static fall => ReadFall(fall) is null) is { } wrongFall
            ? $"\"{wrongFall}\" is no host@SECONDS or client@SECONDS."
            : null;

    /// <summary>Leads from the title screen into the shared run.</summary>
    public IEnumerator<Wait> Start()
    {
        var address = driver.Controller!.JoinAddress is { Length: > 0 } asked ? asked : RoguelikeGameController.OwnMachine;
        driver.LogEvent(Hosts ? "coop: hosting" : $"coop: joining {address}");
        yield return Wait.For(PartySeat.EnterSession(driver, static game => game.StartCoop(Hosts), SeatPatience, "coop hero spawn timeout"));
        driver.LogEvent($"coop: local hero bound at {driver.Hero.Transform.Position.Format(1)}");
        if (!Switches.TouchDrive.On) PartySeat.LetBotPlay(!Hosts || Switches.HostChests.On, driver.Profile);
    }

    /// <summary>Starts what was asked for, once a second hero has joined or should have.</summary>
    public void StartTests()
    {
        driver.Expect(Switches.Party, Switches.CoopAgain, Switches.Spectate);
        driver.Run(Meet());
        if (!Hosts) return;
        driver.Expect(Switches.Falls, Switches.Handicap, Switches.PartyGrant);
        if (Switches.PartyGrant.On) driver.Run(GrantJoiners());
    }

    /// <summary>Plays a second session after the first.</summary>
    public IEnumerator<Wait> PlaySecondSession()
    {
        yield return Wait.For(PartySeat.Leave(driver, Hosts));
        yield return Wait.For(Start());
        yield return Wait.For(StageKit.Until(static () => HasPartner, PartnerPatience));
        driver.LogEvent($"coopagain: second session playing, heroes={Heroes}");
        if (HasPartner) driver.MarkDone(Switches.CoopAgain);
    }

    /// <summary>Returns the falls that were asked for, the earliest first. Those that can't be read are left out with a warning.</summary>
    private static IEnumerable<(bool Host, float At)> ReadFalls()
    {
        List<(bool Host, float At)> falls = [];
        foreach (var text in Switches.Falls.Text.Split(','))
            if (ReadFall(text) is { } fall) falls.Add(fall);
            else Log.Warning($"[RoguelikeHarness] bad ROGUELIKE_HARNESS_KILL entry '{text}'");
        return falls.OrderBy(static fall => fall.At);
    }

    private static (bool Host, float At)? ReadFall(string text) =>
        text.Trim().ToLowerInvariant().Split('@') is [("host" or "client") and var side, var time]
        && float.TryParse(time, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && float.IsFinite(seconds)
            ? (side == "host", seconds) : null;

    private IEnumerator<Wait> Meet()
    {
        yield return Wait.For(StageKit.Until(static () => HasPartner, PartnerPatience));
        if (Hosts) TestHeroes();
        while (!HasPartner) yield return Wait.Frame;
        driver.MarkDone(Switches.Party);
    }

    private void TestHeroes()
    {
        if (Switches.Handicap.On)
        {
            driver.Hero.Health!.SetMaxHealth(FrailHealth, preserveHealthRatio: false);
            driver.LogEvent($"test handicap: frail hero ({FrailHealth} hp)");
            driver.MarkDone(Switches.Handicap);
        }
        if (Switches.Falls.IsSet) driver.Run(LetFall());
    }

    private IEnumerator<Wait> LetFall()
    {
        var (run, metAt) = (driver.Controller, Clock.RealNow);
        foreach (var (isHost, seconds) in ReadFalls())
        {
            while (Clock.RealNow < metAt + seconds) yield return Wait.Frame;
            if (run == null || run.Hero == null) yield break;
            var side = isHost ? "host" : "client";
            var fallen = SceneQuery.All<PlayerController>().FirstOrDefault(hero => hero == run.Hero == isHost);
            if (fallen == null || fallen.Health == null)
            {
                driver.LogEvent($"test kill: no {side} hero to kill");
                continue;
            }
            driver.LogEvent($"test kill: {side} hero {fallen.Name} at {fallen.Transform.Position.Format(1)}");
            fallen.Health.SetCurrentAndMaxHealth(0, fallen.Health.MaxHealth);
        }
        driver.MarkDone(Switches.Falls);
    }

    /// <summary>Gives each hero who joins what the host's hero was given.</summary>
    private IEnumerator<Wait> GrantJoiners()
    {
        HashSet<PlayerController> granted = [driver.Hero];
        while (true)
        {
            foreach (var hero in SceneQuery.All<PlayerController>())
            {
                if (!granted.Add(hero)) continue;
                // The hero first gets the upgrades of his village.
                yield return Wait.Seconds(1);
                if (hero == null) continue;
                TestGrants.GiveGuest(driver, hero);
                driver.MarkDone(Switches.PartyGrant);
            }
            yield return Wait.RealSeconds(.5f);
        }
    }
}
