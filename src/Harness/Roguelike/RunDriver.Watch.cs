using Harness.Soak;

namespace Harness.Roguelike;

public sealed partial class RunDriver
{
    private const float PulseEvery = 10, PauseSeconds = 20, LowestGround = -5;

    private readonly Dictionary<PlayerController, float> heroDamage = [];
    private float nextShot, nextPulse, nextDeadWatch, pauseAt;
    private int fallenSeconds;
    private bool pausedOnce;
    private bool? ringWasShown;

    /// <summary>Watches the bot play until the run ends, and notes the reason.</summary>
    private IEnumerator<Wait> Watch()
    {
        (nextPulse, pauseAt) = (PulseEvery, Switches.PauseAt.Number ?? 0);
        // In soak runs, players leave and return as often as they like.
        var isSoakParty = Switches.Soak.IsSet && PartyRun.IsWanted;
        var playsAgain = isSoakParty || Switches.CoopAgain.On;
        while (true)
        {
            pictures.ShootRequested();
            if (playsAgain && (game == null || game.Hero == null || game.IsGameOver))
            {
                playsAgain = isSoakParty;
                telemetry.CloseWave();
                yield return Wait.For(party.PlaySecondSession());
                SubscribeToRun();
            }
            if ((game == null || game.IsGameOver) && NextRun.CanBegin)
            {
                telemetry.CloseWave();
                yield return Wait.For(NextRun.Begin(this));
                PlayNextRun();
            }
            if (game == null || game.Hero == null || game.Waves == null)
            {
                var prefix = Switches.Waves.IsValid && Report.WavesCleared < TargetWaves ? Verdicts.TooSoon : "";
                Report.EndReason = $"{prefix}session ended (controller/hero gone — disconnect or scene reload)";
                yield break;
            }
            if (RunTime >= nextShot)
            {
                nextShot = RunTime + ScreenshotInterval;
                pictures.Shoot();
            }
            if (RoguelikeNetworkManager.IsRemoteClient) telemetry.Follow(game);
            WatchTheFallen(game.Hero);
            TryPause(game);
            Pulse(game, game.Hero, game.Waves);
            if (game.IsGameOver)
            {
                Report.HeroDied = BossTrial.Current.OrNull() is not { Won: true };
                Report.EndReason = Report.HeroDied ? "hero died" : "trial won";
                yield return Wait.RealSeconds(.75f);
                yield break;
            }
            // A trial ends with its result, since the player's own village comes back only then.
            if (Report.WavesCleared >= TargetWaves && !BossTrial.Active)
            {
                Report.EndReason = $"target of {TargetWaves} waves cleared";
                yield break;
            }
            if (FindLostHero().OrNull() is { } lostHero)
            {
                Report.EndReason = $"{Verdicts.TooSoon}hero fell out of the world at {lostHero.Transform.Position.Format()}";
                Log.Error($"[RoguelikeHarness] {Report.EndReason}");
                yield break;
            }
            if (SecondsLeft <= 0)
            {
                Report.EndReason = TimeIsUp;
                yield break;
            }
            yield return Wait.Frame;
        }
    }

    private static PlayerController? FindLostHero()
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero.Transform.Position.Y < LowestGround) return hero;
        return null;
    }

    private void WatchTheFallen(PlayerController own)
    {
        if (RunTime < nextDeadWatch) return;
        nextDeadWatch = RunTime + 1;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Health == null || !hero.Health.IsDead) continue;
            var position = hero.Transform.Position;
            LogEvent(
                $"dead watch: {hero.Name} net={RoguelikeNetworkManager.IdOf(hero)} pos=({position.X:F2},{position.Z:F2}) "
                + $"cam={HarnessCamera.TargetLabel()} kin={hero.KinReviveProgress:F2}");
        }
        WatchFriend(own.IsDead);
        var ring = Find.Named("HeroGroundRing");
        if (ring != null == ringWasShown) return;
        ringWasShown = ring != null;
        var heroPosition = own.Transform.Position;
        var shown = ring != null ? $" ring=({ring.Transform.Position.X:F2},{ring.Transform.Position.Z:F2})" : "";
        LogEvent(
            $"ground ring {(ring != null ? "shown" : "hidden")}: own={own.Name} "
            + $"net={RoguelikeNetworkManager.IdOf(own)} dead={own.Health != null && own.Health.IsDead} "
            + $"pos=({heroPosition.X:F2},{heroPosition.Z:F2}){shown}");
    }

    /// <summary>Lets the player of a hero who stays fallen watch a friend.</summary>
    private void WatchFriend(bool fallen)
    {
        fallenSeconds = fallen ? fallenSeconds + 1 : 0;
        if (fallenSeconds == 2 && Switches.Spectate.On && Find.First<CoopSpectator>() is { } spectator)
        {
            LogEvent("spectate: step to next partner");
            spectator.Step(1);
            MarkDone(Switches.Spectate);
        }
    }

    private void TryPause(RoguelikeGameController run)
    {
        if (pauseAt <= 0 || RunTime < pauseAt) return;
        if (!pausedOnce)
        {
            if (run.State != RunState.Playing) return;
            pausedOnce = true;
            MarkDone(Switches.PauseAt);
            LogEvent("harness pause: menu opened");
            run.Pause();
        }
        else if (RunTime >= pauseAt + PauseSeconds && run.State == RunState.Paused)
        {
            run.Resume();
            LogEvent($"harness pause: menu closed, timeScale={Clock.Scale:0.##}");
        }
    }

    private void Pulse(RoguelikeGameController run, PlayerController own, WaveManager waves)
    {
        if (RunTime < nextPulse) return;
        nextPulse = RunTime + PulseEvery;
        var heroPosition = own.Transform.Position;
        var chest = Find.First<RewardChest>();
        var hoard = chest != null
            ? $"({chest.Transform.Position.X:F1}, {chest.Transform.Position.Y:F1}, {chest.Transform.Position.Z:F1})"
            : "none";
        LogEvent(
            $"pulse: state={run.State} ts={Clock.Scale:0.##} wave={run.CurrentWave} "
            + $"hero=({heroPosition.X:F1},{heroPosition.Y:F1},{heroPosition.Z:F1}) "
            + $"hp={(own.Health != null ? own.Health.CurrentHealth : 0):F0} ulmars={waves.AliveCount} "
            + $"ulmars_seen={Find.All<UlmarGiant>().Length} allies_seen={Find.All<AllyFollower>().Length} "
            + $"chest={hoard} heroes:{string.Concat(SceneQuery.All<PlayerController>().Select(Describe))} cam={HarnessCamera.TargetLabel()}");
    }

    private string Describe(PlayerController hero)
    {
        if (heroDamage.TryAdd(hero, 0)) hero.OnDamageDealt += (amount, _) => heroDamage[hero] += amount;
        var position = hero.Transform.Position;
        return $" [{hero.Name}:({position.X:F1},{position.Z:F1}) dmg={heroDamage[hero]:F0}"
            + (hero.Health != null && hero.Health.IsDead ? " dead" : "") + (hero.IsChargingHeavy ? " charging" : "") + "]";
    }
}
