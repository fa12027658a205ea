using System.Globalization;

namespace Harness.Roguelike;

/// <summary>Serves the developer knobs that measure or arrange a game which somebody plays. It is there when any knob is set.</summary>
public sealed partial class PerfProbe : Component
{
    private const float HitchSeconds = .03f;

    private readonly HashSet<Material> drawn = [];
    private int collections;
    private float playingSince = -1;
    private bool frozen, wounded;

    /// <summary>A run that is being played, or null.</summary>
    private static RoguelikeGameController? Playing =>
        Find.First<RoguelikeGameController>() is var game && game != null && game.State == RunState.Playing ? game : null;

    protected override void OnStart() => Run(Cut());

    protected override void OnUpdate()
    {
        if (PerfKnobs.Get("timing") is not null) LogTimings();
        if (PerfKnobs.Get("census") is not null) LogCensus();
        if (Playing is var game && game != null)
        {
            if (PerfKnobs.Get("bot") == "on") LetBotPlay(game);
            Freeze();
            Wound(game);
        }
        if (PerfKnobs.Get("hitch") is not null) LogHitches();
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

    private static float? Number(string knob) =>
        float.TryParse(PerfKnobs.Get(knob), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;

    private void Freeze()
    {
        if (frozen || Number("freeze") is not { } after) return;
        if (playingSince < 0) playingSince = Clock.RealNow;
        if (Clock.RealNow - playingSince < after) return;
        frozen = true;
        GameTime.Hold("bench", true);
        Log.Info("[PerfKnobs] frozen for the bench");
    }

    private void Wound(RoguelikeGameController game)
    {
        if (wounded || Number("hp") is not { } share || game.Hero == null || game.Hero.Health == null) return;
        wounded = true;
        game.Hero.Health.SetCurrentAndMaxHealth(game.Hero.Health.MaxHealth * share, game.Hero.Health.MaxHealth);
        Log.Info($"[PerfKnobs] hero health set to {share:P0}");
    }

    private void LogHitches()
    {
        var now = GC.CollectionCount(0);
        if (Clock.RealDelta > HitchSeconds)
            Log.Info(
                $"[PerfKnobs] hitch {Clock.RealDelta * 1000:0} ms at {Clock.RealNow:0.00} s, gc {now - collections}, "
                + $"heap {GC.GetTotalMemory(false) / 1048576f:0} MB, frame {Clock.Frame}");
        collections = now;
        foreach (var thing in Find.All<Renderer>())
        {
            if (!thing.WasSeen) continue;
            foreach (var material in thing.Materials)
                if (material?.Shader is { } shader && drawn.Add(material))
                    Log.Info($"[PerfKnobs] first drawn {material.Name} ({shader.Name}) on {thing.Name}, frame {Clock.Frame}");
        }
    }
}
