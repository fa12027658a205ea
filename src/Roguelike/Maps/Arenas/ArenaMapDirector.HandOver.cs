using System.Diagnostics;

namespace Roguelike.Maps;

/// <summary>Puts the next arena in the place of the old one, while the party is in the gorge between them.</summary>
public sealed partial class ArenaMapDirector
{
    /// <summary>Parts of the old arena that are destroyed in each frame.</summary>
    private const int DemolishPerFrame = 12;

    /// <summary>Size of the dust where a straggler disappears, and where he appears again.</summary>
    private const float StragglerDust = .7f;

    public double LastHandOverMs { get; private set; }

    public int HandOverFrame { get; private set; } = -1;

    /// <summary>Replaces the old arena with the new one within a single frame.</summary>
    private void SwapArenas()
    {
        var (gate, layout, _) = journey!;
        journey = null;
        var started = Stopwatch.GetTimestamp();
        Finish(layout);
        var finishedMs = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        layout.Root!.Transform.Place(layout.Frame.Position, layout.Frame.Rotation);
        if (!RoguelikeNetworkManager.IsRemoteClient) FetchStragglers(gate);
        gate.Transform.SetParent(layout.Root.Transform);
        layout.WayBack = gate;
        gate.CloseBehind();
        gate.JoinNextArena();
        layout.Passages[0].JoinWayBack();
        MoveShell(layout.Frame);
        var movedMs = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        if (current is { } old)
        {
            old.Root!.SetActive(false);
            Run(DestroyInSteps(old.Root));
            old.Roads?.Release();
        }
        var hiddenMs = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        Install(layout, ThemeBlendSeconds);
        settling = true;
        Run(FinishSwap(layout));
        LastHandOverMs = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        HandOverFrame = Clock.Frame;
        LogBuild(layout);
        Log.Info(
            $"[ArenaMap] arena hand-over: {layout.Passages.Count} passages, staged {layout.StagedMs:0.0} ms over "
            + $"{layout.Frames} frames, finished at hand-over {finishedMs:0.0} ms, hand-over {LastHandOverMs:0.0} ms "
            + $"(at: moved {movedMs:0.0} old hidden {hiddenMs:0.0} installed {LastHandOverMs:0.0})");
    }

    /// <summary>
    /// Sets heroes and their followers who aren't in the gorge yet down there, two by two: heroes right behind the first one, followers at
    /// its beginning.
    /// </summary>
    private static void FetchStragglers(ExitGate gate)
    {
        var leadMetres = .6f * GorgeLength;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (gate.Holds(hero.Transform.Position)) leadMetres = MathF.Max(leadMetres, gate.Depth(hero.Transform.Position) * GorgeLength);
        var facing = Rotations.Look(gate.Out);
        var brought = 0;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (Bring(hero)) hero.SetCameraFacing(Ground.Yaw(gate.Out));
        foreach (var ally in SceneQuery.All<AllyFollower>()) Bring(ally);
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (thrall is { HasChangedSides: true, IsDead: false }) Bring(thrall);
        if (brought > 0) Log.Info($"[ArenaMap] brought {brought} straggler(s) into the gorge at the hand-over");

        bool Bring(Component body)
        {
            var from = body.Transform.Position;
            if (gate.Holds(from) && gate.Depth(from) * GorgeLength > 1.8f) return false;
            // Pairs stand 1.1 m apart, and none outside the gorge. Right behind their hero, followers would appear in the middle of the view and
            // hide him, so they come up from behind it.
            var (pair, last) = (1.1f * (brought / 2), leadMetres - 1.4f);
            var metres = Math.Clamp(body is PlayerController ? last - pair : 2.2f + pair, 2.2f, last);
            var sideways = new Vector3(gate.Out.Z, 0, -gate.Out.X) * (brought % 2 == 0 ? .9f : -.9f);
            brought++;
            var to = (gate.Mouth + metres * gate.Out + sideways) with { Y = from.Y };
            MoveBody(body, to, facing);
            foreach (var place in (ReadOnlySpan<Vector3>)[from, to]) CoopFx.Show(CoopFx.Kind.SpawnDust, place, StragglerDust, reliable: true);
            return true;
        }
    }

    private IEnumerator<Wait> FinishSwap(Layout layout)
    {
        yield return Wait.Frame;
        if (current == layout) NotifyWorldLife(layout);
        settling = false;
        yield return Wait.RealSeconds(MistHoldSeconds);
        // A guest whose machine stood still may know the ways out already, and then the mist lies beyond them.
        if (openWave > 0 || journey is not null) yield break;
        ArenaVeil.Clear(MistClearSeconds);
        Log.Info("[Roguelike] passage: the mist over the next arena clears");
    }

    private static IEnumerator<Wait> DestroyInSteps(SceneObject root)
    {
        while (root != null && root.Transform.ChildCount > 0)
        {
            for (var i = 0; i < DemolishPerFrame && root.Transform.ChildCount > 0; i++) root.Transform.Children[^1].Owner.DestroyNow();
            yield return Wait.Frame;
        }
        if (root != null) root.Destroy();
    }

    private void WalkIn()
    {
        if (game == null) game = Find.First<RoguelikeGameController>();
        if (game != null && game.Hero != null && InCorridor(game.Hero.Transform.Position)) return;
        walkingIn = false;
        Log.Info("[Roguelike] passage: walked into the next arena");
    }
}
