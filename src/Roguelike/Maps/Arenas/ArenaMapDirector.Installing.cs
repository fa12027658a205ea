using System.Diagnostics;
using Content.Places;

namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    private Layout? current;

    /// <summary>The party's arena. While the party travels, still the one that it leaves behind.</summary>
    public StandingArena? Standing => current is { } arena
        ? new(arena.Seed, arena.Wave, arena.Node, arena.Kind, arena.Frame.Position, arena.Frame.Rotation.Euler().Y)
        : null;

    /// <summary>Makes sure that the arena of a wave stands, at the party's place on the road.</summary>
    /// <param name="kind">What that place is; if left out, a fight unless the party is already there.</param>
    public void BuildForWave(int wave, bool force = false, RouteNode? kind = null)
    {
        if (maps.Count == 0) return;
        var node = RouteTrail.Current;
        if (journey is { Next: var next } && next.Wave == wave && next.Node == node)
        {
            SwapArenas();
            return;
        }
        if (!force && current is { } standing && standing.Wave == wave && standing.Node == node && standing.Seed == RunSeed) return;
        var frame = wave == 1 ? Place.Origin : ArenaFrame;
        var place = kind ?? (current?.Wave == wave && current.Node == node ? current.Kind : RouteNode.Battle);
        ReplaceAtOnce(Take(wave, node, place, gate: null, frame));
    }

    /// <summary>Builds the same arena as on the host, for a player who joins a party that may have travelled far.</summary>
    public void BuildFromHost(in StandingArena arena)
    {
        SetRunSeed(arena.Seed);
        RouteTrail.MoveTo(arena.Node.Tier, arena.Node.Index);
        ReplaceAtOnce(Take(arena.Wave, arena.Node, arena.Kind, gate: null, new(arena.Centre, Rotations.About(Vector3.UnitY, arena.Yaw))));
    }

    private static void Discard(Layout layout)
    {
        if (layout.Root != null) layout.Root.Destroy();
        layout.Stockade?.Dispose();
        layout.Roads?.Release();
    }

    /// <summary>Returns the arena that was already begun for this place, or a new one. All others that were begun are discarded.</summary>
    private Layout Take(int wave, RouteAddress node, RouteNode kind, ExitGate? gate, Place frame)
    {
        var match = staged.Find(layout => layout.Wave == wave && layout.Node == node && layout.Kind == kind && layout.Beyond == gate
            && (gate != null || layout.Frame == frame));
        foreach (var layout in staged)
            if (layout != match) Discard(layout);
        staged.Clear();
        return match ?? NewLayout(wave, node, kind, gate, frame);
    }

    private Layout NewLayout(int wave, RouteAddress node, RouteNode kind, ExitGate? gate, Place frame)
    {
        var map = ChooseMap(wave);
        var spots = PassageLayout.Compute(map, RouteMap.Exits(RunSeed, node.Tier, node.Index).Count, ArenaRadius);
        var (hoard, moved) = ArenaReach.Hoard(map, spots, ArenaRadius, CenterClearRadius);
        Layout layout = new()
        {
            Wave = wave, Seed = RunSeed, Node = node, Kind = kind, Map = map, Beyond = gate, Spots = spots, Hoard = hoard, HoardMoved = moved,
            Frame = gate != null ? FrameBeyond(gate, spots[0]) : frame,
        };
        layout.Work = Construct(layout);
        return layout;
    }

    private ArenaMap? ChooseMap(int wave)
    {
        if (ArenaOverride is { } overrideName) return maps.Find(map => map.Name == overrideName);
        if (wave <= 1 || WaveManager.IsBossWave(wave)) return null;
        var forced = string.IsNullOrEmpty(ForcedMapName) ? null : maps.Find(static map => map.Name == ForcedMapName);
        return forced ?? maps[ArenaPlan.MapIndex(wave, RunSeed, maps.Count)];
    }

    /// <summary>Continues to build an arena by one step in each frame, once those that were begun before it are done.</summary>
    private void Drive(Layout layout)
    {
        if (layout.Driven || layout.Done) return;
        layout.Driven = true;
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            while (!layout.Done)
            {
                if (!staged.Contains(layout) && journey?.Next != layout) yield break;
                if (staged.Find(static other => !other.Done) is { } first && first != layout)
                {
                    yield return Wait.Frame;
                    continue;
                }
                var started = Stopwatch.GetTimestamp();
                layout.Work.MoveNext();
                layout.StagedMs += Stopwatch.GetElapsedTime(started).TotalMilliseconds;
                layout.Frames++;
                yield return Wait.Frame;
            }
            if (journey?.Next != layout) PrerenderArena(layout);
        }
    }

    private static void Finish(Layout layout)
    {
        while (layout.Work.MoveNext()) { }
    }

    /// <summary>Draws a finished arena once, small and unseen, so that its first real frame has nothing left to prepare.</summary>
    private void PrerenderArena(Layout layout)
    {
        if (layout.Root == null) return;
        FoliageMotion.Adopt(layout.Root);
        var started = Stopwatch.GetTimestamp();
        DrawUnseen(layout.Root);
        Log.Info($"[ArenaMap] arena warmed off-stage ({layout.MapName}): {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms");
    }

    /// <summary>
    /// Draws the first unseen picture once the title is on the screen. By then the arena stands among all its surroundings, which would hold
    /// up a software renderer noticeably. So that gets an empty place, for which it prepares as much.
    /// </summary>
    private IEnumerator<Wait> WarmLater(Layout layout)
    {
        yield return Wait.Frames(2);
        if (RenderSettings.IsSoftware) DrawUnseen(Bounds.Around(Offstage, Vector3.One));
        else if (layout.Root != null) DrawUnseen(layout.Root);
    }

    private void DrawUnseen(SceneObject arena)
    {
        if (!Platform.Current.HasGraphics) return;
        var bounds = Bounds.Around(arena.Transform.Position, Vector3.One);
        foreach (var renderer in arena.GetAllInChildren<Renderer>()) bounds = bounds.With(renderer.Bounds);
        DrawUnseen(bounds);
    }

    private void DrawUnseen(in Bounds bounds)
    {
        var main = Camera.Main;
        if (main == null) return;
        if (prerenderCamera == null)
        {
            prerenderCamera = new SceneObject("ArenaWarmCamera").Add<Camera>();
            prerenderCamera.Enabled = false;
            prerenderTarget = new(256, 144, "ArenaWarm");
        }
        prerenderCamera.CopyFrom(main);
        (prerenderCamera.FieldOfView, prerenderCamera.Far) = (100, 400);
        var distance = .7f * bounds.Extents.Length();
        prerenderCamera.Transform.Place(bounds.Centre + new Vector3(0, distance, -distance), Rotations.Look(new(0, -.7f, .7f)));
        prerenderCamera.Render(prerenderTarget!);
    }

    /// <summary>Finishes an arena at once and puts it in the place of the present one, without a journey.</summary>
    private void ReplaceAtOnce(Layout layout)
    {
        var started = Stopwatch.GetTimestamp();
        Finish(layout);
        // The first unseen picture takes longest. A scene's first arena is drawn once the player sees the title; otherwise he waits anyway.
        if (current is null) Run(WarmLater(layout));
        else DrawUnseen(layout.Root!);
        ArenaVeil.Off();
        if (current is { } old)
        {
            if (old.Root != null) old.Root.DestroyNow();
            old.Roads?.Release();
        }
        layout.Root!.Transform.Place(layout.Frame.Position, layout.Frame.Rotation);
        MoveShell(layout.Frame);
        Install(layout, 0);
        NotifyWorldLife(layout);
        LogBuild(layout);
        Log.Info(
            $"[ArenaMap] arena settled in place: {layout.Passages.Count} passages, {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms");
    }

    private void MoveShell(Place frame)
    {
        if (shell != null) shell.Place(frame.Position, frame.Rotation);
        // Above the walls of a gorge players see the mountains, which would otherwise swing around in the middle of their way.
        var mountains = Named("Horizon");
        if (mountains != null) mountains.Transform.Rotation = Quaternion.Identity;
        if (shellLife != null) shellLife.Place(frame.Position, frame.Rotation);
        if (shellGround != null) GroundRoads.Lay(shellGround.Transform);
    }

    private void Install(Layout layout, float themeSeconds)
    {
        (current, openWave, CurrentMap) = (layout, 0, layout.Map);
        ApplyTheme(ArenaTheme.Get(layout.Map?.ThemeName), themeSeconds);
        ArenaPassage.Replace(layout.Passages);
        ExitGate.Replace(layout.Passages.OfType<ExitGate>());
        EntranceWorld = layout.Passages[0].Mouth;
        if (layout.Roads is { } roads) GroundRoads.Show(roads, layout.Frame);
        if (palisade != null && layout.Stockade is { } stockade)
        {
            palisade.Cut(stockade, layout.Gaps);
            layout.Stockade = null;
        }
        HideClutter(layout);
    }

    private void NotifyWorldLife(Layout layout) =>
        WorldLife.OnArenaBuilt(layout.Wave, layout.Map, ArenaCenter, ArenaRadius, EntranceWorld, layout.Root!.Transform);

    private static void LogBuild(Layout layout)
    {
        Log.Info(layout.Map is { } map
            ? $"[ArenaMap] wave {layout.Wave}: built '{map.Name}' ({layout.Obstacles} obstacles)"
            : $"[ArenaMap] wave {layout.Wave}: open arena{(WaveManager.IsBossWave(layout.Wave) ? " (boss)" : "")}");
        Log.Info(
            $"[ArenaMap] wave {layout.Wave}: {LogMarkers.HoardSpot}{layout.Hoard.X:0.0}, {layout.Hoard.Z:0.0}) in the arena frame, "
            + $"reachable from the way in: {(layout.HoardMoved ? "MOVED off the fixed spot" : "yes")}");
    }
}
