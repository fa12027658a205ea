namespace Harness.Roguelike;

/// <summary>
/// Plays a match of heroes that several games on one machine share: chooses boons on the title screen, lets bots fight, and watches
/// until the end.
/// </summary>
internal sealed class PartyMatch(RunDriver driver)
{
    private const float SeatPatience = 40, RisingSeconds = 3, ShotEvery = 20, PulseEvery = 10, NearRival = 4;

    private static readonly UiLanguage[] ResultLanguages = [UiLanguage.English, UiLanguage.Russian];

    private static bool Hosts => Switches.Match.Is("host");

    public IEnumerator<Wait> Play()
    {
        driver.Expect(Switches.Match);
        // The others are foes, so the bot mustn't help them up.
        BotCommandSource.NoRescue = true;
        yield return Wait.For(new PartyLoadout(driver).Choose());
        yield return Wait.For(PartySeat.EnterSession(driver, Enter, SeatPatience, "pvp hero spawn timeout"));
        var hero = driver.Hero;
        driver.LogEvent($"pvp: own hero {hero.Name} {hero.Class} at {hero.Transform.Position.Format(1)}");
        if (PartySeat.Own != null) PartySeat.LetBotPlay(seekChests: false, driver.Profile);
        yield return Wait.Seconds(RisingSeconds);
        if (hero != null) driver.LogEvent($"pvp: own boons [{string.Join(',', BoonsOf(hero))}]");
        yield return Wait.For(Watch());
        if (driver.Controller.OrNull() is { IsGameOver: true } && PvpMatch.Current != null) yield return Wait.For(ShowResult(PvpMatch.Current));
    }

    private void Enter(RoguelikeGameController game)
    {
        // A guest without an address searches the network, and asking again would end his search.
        if (PvpMatch.Active) return;
        game.StartPvp(Hosts);
        driver.LogEvent($"pvp: {(Hosts ? "hosting" : "joining")} (PvpMatch active {PvpMatch.Active})");
    }

    private static IEnumerable<string> BoonsOf(PlayerController hero) =>
        BoonInventory.For(hero.Owner).Claimed is { Count: > 0 } claimed ? claimed.Select(static boon => boon.Id) : hero.Stats.Acquired;

    private IEnumerator<Wait> Watch()
    {
        var (nextShot, nextPulse) = (Clock.RealNow + ShotEvery, 0.0);
        bool isRiseShown = false, isFightShown = false;
        while (driver.Controller is var game && game != null && game.Hero != null)
        {
            if (game.IsGameOver)
            {
                yield return Wait.RealSeconds(1.5f);
                yield break;
            }
            if (driver.SecondsLeft <= 0)
            {
                driver.Report.EndReason = "timeout";
                yield break;
            }
            if (PvpMatch.Current.OrNull() is { Stage: PvpMatch.Phase.Live })
            {
                if (!isRiseShown)
                {
                    isRiseShown = true;
                    yield return Wait.Seconds(.3f);
                    driver.Pictures.Shoot("pvp warded rise");
                }
                if (!isFightShown && !game.Hero.IsDead && RivalNear(game.Hero))
                {
                    isFightShown = true;
                    driver.Pictures.Shoot("pvp fight");
                }
                else if (Clock.RealNow >= nextShot)
                {
                    nextShot = Clock.RealNow + ShotEvery;
                    driver.Pictures.Shoot();
                }
            }
            if (Clock.RealNow >= nextPulse)
            {
                nextPulse = Clock.RealNow + PulseEvery;
                Pulse(game.Hero);
            }
            yield return Wait.Frame;
        }
        driver.Report.EndReason = "pvp session ended (disconnect or reload)";
    }

    private static bool RivalNear(PlayerController hero) => SceneQuery.All<PlayerController>().Any(other =>
        other != hero && !other.IsDead && Ground.Distance(other.Transform.Position, hero.Transform.Position) < NearRival);

    private void Pulse(PlayerController hero)
    {
        var match = PvpMatch.Current.OrNull();
        var heroes = SceneQuery.All<CoopRunStats>().Select(static stats => $"{stats.Name} k{stats.Kills}/a{stats.Assists}/d{stats.Deaths}");
        driver.LogEvent(
            $"pvp pulse: stage {match?.Stage} left {match?.SecondsLeft:0} hp {hero.Health!.CurrentHealth:0}/{hero.Health.MaxHealth:0} "
            + $"heroes [{string.Join(' ', heroes)}]");
    }

    private IEnumerator<Wait> ShowResult(PvpMatch match)
    {
        driver.Report.EndReason = $"pvp match over, winner {(match.WinnerSeat >= 0 ? PvpMatch.Mark(match.WinnerSeat) : "draw")}";
        driver.LogEvent(driver.Report.EndReason);
        driver.MarkDone(Switches.Match);
        var usual = UiLocalization.Language;
        foreach (var language in ResultLanguages)
        {
            UiLocalization.Select(language);
            yield return Wait.Frame;
            yield return Wait.Frame;
            yield return Wait.For(driver.Interface.Shoot($"pvp result {language}"));
        }
        UiLocalization.Select(usual);
    }
}
