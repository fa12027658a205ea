using System.Globalization;
using Harness.Capture;

namespace Harness.Roguelike;

public sealed partial class RunDriver
{
    /// <summary>Switches that ask for pictures of single moments, so that the frames between them needn't be drawn.</summary>
    private static readonly Switch[] Moments =
    [
        Switches.UiTour, Switches.TouchDrive, Switches.MenuGate, Switches.RewardShot, Switches.BladeShots, Switches.PauseAt,
        Switches.ShadowProbe, Switches.Landed,
    ];

    /// <summary>Lets the bot play a run, with all checks and films that were asked for beside it.</summary>
    internal IEnumerator<Wait> LetBotPlay()
    {
        SetUpBotRun();
        if (Switches.UiTour.On) Run(UiTour.Play(this));
        if (Switches.BladeShots.On) Run(BladeShots.Play(this));
        if (Switches.TouchDrive.On) Run(new TouchSweep(this).Drive());
        else if (TouchControls.Enabled && Platform.Current.HasGraphics) Run(new TouchSweep(this).Sweep());
        var landed = Switches.Landed.On ? LandedProbe.Load(this, live: true) : default(LandedProbe);
        yield return Wait.For(Watch());
        if (landed != null) landed.Finish();
        pictures.Shoot();
        yield return Wait.Frame;
        yield return Wait.Frame;
    }

    private void SetUpBotRun()
    {
        Expect(Switches.MenuGate, Switches.PauseAt, Switches.BladeShots, Switches.UiTour);
        pictures.DrawsAll = !Switches.Soak.IsSet && !Array.Exists(Moments, static asked => asked.On);
        pictures.ReadMarkers(Switches.Shoot.Text);
        SceneChecks scene = new(this);
        Run(scene.CheckArena());
        scene.CheckArmour();
        if (!RoguelikeNetworkManager.IsRemoteClient) TestGrants.GiveBoons(this, game!.Hero);
        ForceRules();
        BotCommandSource.NoRescue = Switches.NoRescue.On;
        if (BotCommandSource.NoRescue) LogEvent("bots: no rescue");
        SubscribeToRun();
        RewardChest.OnChoicesOffered += HandleChoicesOffered;
        Log.Written += HandleLogSignal;
        LogEvent("harness started, bot installed");
    }

    /// <summary>Lets the bot play another run that has just begun, and gives its hero what the first one was given.</summary>
    private void PlayNextRun()
    {
        heroDamage.Clear();
        Hero.CommandSource = NewBot(Hero);
        Report.WavesCleared = 0;
        TestGrants.Apply(this, Hero);
        TestGrants.GiveBoons(this, Hero);
        SubscribeToRun();
    }

    private BotCommandSource NewBot(PlayerController hero) => new(hero, seekChests: !Switches.IgnoreChest.On, Profile);

    private void SubscribeToRun()
    {
        telemetry.Subscribe(game!);
        new BossWatch(this).Subscribe(game!.Waves!);
    }

    private void ForceRules()
    {
        if (Switches.Map.Word is { Length: > 0 } map)
        {
            ArenaMapDirector.ForcedMapName = map;
            LogEvent($"test map forced: {map}");
        }
        if (Enum.TryParse<UlmarAffix>(Switches.Affix.Text, ignoreCase: true, out var affix))
        {
            WaveManager.ForcedAffix = affix;
            LogEvent($"test affix forced: {affix}");
        }
        if (FoeKind.All.FirstOrDefault(static kind => Switches.Thrall.Is(kind.Name)) is { } kind)
        {
            WaveManager.ForcedThrallVariant = kind;
            LogEvent($"test thrall kind forced: {kind}");
        }
        if (Switches.EnemyMix.Is("old"))
        {
            WaveManager.OldEnemyMix = true;
            LogEvent("enemy mix: old");
        }
    }

    /// <summary>Changes the numbers of the balance that TUNE lists.</summary>
    private void Tune()
    {
        foreach (var lever in Switches.Tune.Text.Split(';'))
        {
            if (lever.Split('=') is not [var key, var text]
                || !float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) continue;
            WaveManager.Tune[key.Trim()] = value;
            LogEvent($"tune: {key.Trim()}={value}");
        }
    }

    private void HandleChoicesOffered(IReadOnlyList<RewardChoice> choices, Action<int> choose) =>
        Run(CardPick.PickCard(this, pictures, choices, choose));

    private void HandleLogSignal(LogLine line)
    {
        var message = line.Message;
        // What is logged about a picture repeats its marker, and would cause another one.
        if (!message.Contains(" shot -> ", StringComparison.Ordinal)) pictures.MaybeShoot(message);
        // Lines by the harness and its probes say nothing about the game.
        if (message.StartsWith("[RoguelikeHarness", StringComparison.Ordinal) || message.StartsWith("[Harness", StringComparison.Ordinal)) return;
        if (message.StartsWith(LogMarkers.MapShown, StringComparison.Ordinal)) Run(Interface.Layout(game!.State, " route map"));
        if (message.StartsWith(LogMarkers.Abrek, StringComparison.Ordinal))
        {
            LogEvent($"t={Clock.Now:F2} {message}");
            abrek.ReadLogLine(message);
        }
        if (message.StartsWith(LogMarkers.Trial, StringComparison.Ordinal)) LogEvent(message);
        if (line.Kind == LogKind.Info) signals.Read(message);
    }
}
