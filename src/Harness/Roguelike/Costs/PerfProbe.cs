namespace Harness.Roguelike;

/// <summary>Carries out the developer knobs that measure or change a game while it is played. It exists if any knob is set.</summary>
public sealed partial class PerfProbe : Component
{
    private const float HitchSeconds = .03f;

    private readonly HashSet<Material> drawnMaterials = [];
    private int collections;
    private double playingSince = -1;
    private bool hasFrozen, hasWounded;

    /// <summary>The run that is being played, or null.</summary>
    private static RoguelikeGameController? Playing =>
        Find.First<RoguelikeGameController>() is var game && game != null && game.State == RunState.Playing ? game : null;

    protected override void OnStart() => Run(Cut());

    protected override void OnUpdate()
    {
        if (DeveloperSettings.Timing.IsSet) LogTimings();
        if (DeveloperSettings.Net.IsSet) LogNet();
        if (DeveloperSettings.Census.IsSet) LogCensus();
        if (Playing is var game && game != null)
        {
            if (DeveloperSettings.Bot.Is("on")) LetBotPlay(game);
            Freeze();
            Wound(game);
        }
        if (DeveloperSettings.Hitch.IsSet) LogHitches();
    }

    private static IEnumerator<Wait> Cut()
    {
        yield return Wait.Frame;
        RenderCuts.Apply();
    }

    private static void LetBotPlay(RoguelikeGameController game)
    {
        if (game.Hero == null || game.Hero.CommandSource is BotCommandSource) return;
        game.Hero.CommandSource = new BotCommandSource(game.Hero, seekChests: true, BotProfile.Skilled);
        Log.Info("[PerfKnobs] bot playing the hero");
    }

    private void Freeze()
    {
        if (hasFrozen || DeveloperSettings.Freeze.Number is not { } after) return;
        if (playingSince < 0) playingSince = Clock.RealNow;
        if (Clock.RealNow - playingSince < after) return;
        hasFrozen = true;
        GameTime.Hold("bench", true);
        Log.Info("[PerfKnobs] frozen for the bench");
    }

    private void Wound(RoguelikeGameController game)
    {
        if (hasWounded || DeveloperSettings.HealthShare.Number is not { } share || game.Hero == null || game.Hero.Health == null) return;
        hasWounded = true;
        game.Hero.Health.SetCurrentAndMaxHealth(game.Hero.Health.MaxHealth * share, game.Hero.Health.MaxHealth);
        Log.Info($"[PerfKnobs] hero health set to {share:P0}");
    }

    private void LogHitches()
    {
        var collectionCount = GC.CollectionCount(0);
        if (Clock.RealDelta > HitchSeconds)
            Log.Info(
                $"[PerfKnobs] hitch {Clock.RealDelta * 1000:0} ms at {Clock.RealNow:0.00} s, gc {collectionCount - collections}, "
                + $"heap {GC.GetTotalMemory(false) / 1048576f:0} MB, frame {Clock.Frame}");
        collections = collectionCount;
        foreach (var renderer in Find.All<Renderer>())
        {
            if (!renderer.WasSeen) continue;
            foreach (var material in renderer.Materials)
                if (material?.Shader is { } shader && drawnMaterials.Add(material))
                    Log.Info($"[PerfKnobs] first drawn {material.Name} ({shader.Name}) on {renderer.Name}, frame {Clock.Frame}");
        }
    }
}
