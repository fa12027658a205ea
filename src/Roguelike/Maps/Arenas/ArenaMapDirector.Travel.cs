namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    private const float GorgeLength = PassageLayout.Length;

    /// <summary>Share of the gorge that the first hero has gone when the new arena takes the place of the old one.</summary>
    private const float HandOverDepth = .7f;

    /// <summary>Seconds after which the new arena no longer waits for that.</summary>
    private const float HandOverSeconds = 2.5f;

    /// <summary>Seconds for which the mist still lies over the new arena, and then over which it clears.</summary>
    private const float MistHoldSeconds = .2f, MistClearSeconds = 2.5f;

    /// <summary>Seconds over which the light and the weather change to those of the new arena.</summary>
    private const float ThemeBlendSeconds = 2.5f;

    private readonly List<Layout> staged = [];
    private Journey? journey;
    private RoguelikeGameController? game;
    private Camera? prerenderCamera;
    private RenderTarget? prerenderTarget;
    private int openWave;
    private double nextGateCheck;
    private bool settling, walkingIn;

    /// <summary>Whether an arena beyond a gate is still being built.</summary>
    public bool Staging => staged.Exists(static layout => !layout.Done);

    public bool Travelling => journey is not null || settling;

    /// <summary>The gate through which the party is leaving its arena.</summary>
    public ExitGate? Taken => journey?.Gate;

    /// <summary>Opens a gate for each offer and begins to build the arenas beyond them.</summary>
    public IReadOnlyList<ExitGate> OpenPassages(IReadOnlyList<RouteNode> offers, int nextWave)
    {
        // A guest whose machine stood still learns of the ways out of a place before he has got there.
        if (journey is not null) SwapArenas();
        ArenaVeil.Off();
        if (current is not { } standing) return [];
        var node = RouteTrail.Current;
        if (ExitGate.Live.Count != offers.Count) ReplaceAtOnce(Take(standing.Wave, node, standing.Kind, null, standing.Frame));
        var exits = RouteMap.Exits(RunSeed, node.Tier, node.Index);
        ExitGate[] gates = [.. ExitGate.Live.Take(offers.Count)];
        for (var i = 0; i < gates.Length; i++)
        {
            gates[i].Target = exits[i].Address;
            gates[i].Open(offers[i]);
        }
        openWave = nextWave;
        foreach (var gate in gates) Stage(nextWave, gate);
        return gates;
    }

    /// <summary>Leads the party through a gate into the next arena.</summary>
    public void TravelThrough(ExitGate gate, int wave) => Embark(gate, gate.Target, gate.Node, wave);

    /// <summary>Leads the party through a gate on a guest's machine, which is told only where the party goes.</summary>
    public void FollowThrough(RouteAddress node, RouteNode kind, int wave)
    {
        var gate = ExitGate.Live.FirstOrDefault(gate => gate.IsOpen && gate.Target == node);
        if (gate != null)
        {
            Embark(gate, node, kind, wave);
            return;
        }
        Log.Warning($"[ArenaMap] no open passage to ({node.Tier}, {node.Index}): rebuilding in place");
        BuildForWave(wave, force: true, kind);
    }

    /// <summary>Whether no living hero is still in the gorge.</summary>
    public bool PartyArrived()
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (IsUnderway(hero)) return false;
        return true;
    }

    /// <summary>Whether a hero is alive and still in the gorge.</summary>
    public bool IsUnderway(PlayerController hero) => IsAlive(hero) && InCorridor(hero.Transform.Position);

    /// <summary>Returns a point inside the arena for a player who still stands in the gorge that leads there, otherwise null.</summary>
    public Vector3? WayIn(Vector3 from)
    {
        if (HandOverFrame < 0 || current is not { } standing || !InCorridor(from)) return null;
        var entrance = standing.Passages[0];
        return entrance.Mouth - 3 * entrance.Out;
    }

    protected override void OnUpdate()
    {
        StageEnteredExit();
        ArenaVeil.Tick();
        if (journey is { } ongoing)
        {
            var deepest = DepthOfFirstHero(ongoing.Gate, out var isPast);
            if (isPast || ArenaVeil.Whole && (deepest >= HandOverDepth || Clock.RealNow - ongoing.Since >= HandOverSeconds))
            {
                SwapArenas();
                walkingIn = true;
            }
        }
        if (walkingIn) WalkIn();
    }

    private static bool IsAlive(PlayerController hero) => !hero.IsDead;

    /// <summary>Returns the place of an arena beyond a gate, such that its way in continues the gate's gorge.</summary>
    internal static Place FrameBeyond(ExitGate gate, PassageSpot entrance)
    {
        var inward = -Ground.Flat(gate.Out);
        var turn = Rotations.About(Vector3.UnitY, Angles.Signed(entrance.Out, inward, Vector3.UnitY));
        var entranceEnd = Vector3.Transform(entrance.Mouth + GorgeLength * entrance.Out, turn);
        var gateEnd = gate.Mouth + GorgeLength * gate.Out;
        return new(new(gateEnd.X - entranceEnd.X, gate.Mouth.Y, gateEnd.Z - entranceEnd.Z), turn);
    }

    /// <summary>
    /// Returns how deep the first hero is inside a gate's gorge, as a share of its length, and whether a hero is past its end.
    /// </summary>
    private static float DepthOfFirstHero(ExitGate gate, out bool isPast)
    {
        var deepest = 0f;
        isPast = false;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (!IsAlive(hero)) continue;
            var position = hero.Transform.Position;
            var depth = gate.Depth(position);
            isPast |= depth > 1;
            if (gate.Holds(position)) deepest = MathF.Max(deepest, depth);
        }
        return deepest;
    }

    private bool InCorridor(Vector3 point)
    {
        if (current is not { } standing) return false;
        foreach (var passage in standing.Passages)
            if (passage is not ExitGate && passage.Holds(point)) return true;
        return false;
    }

    /// <summary>Makes sure that the arena behind a gate is being built as soon as a hero enters its gorge.</summary>
    private void StageEnteredExit()
    {
        if (openWave <= 0 || journey is not null || Clock.RealNow < nextGateCheck) return;
        nextGateCheck = Clock.RealNow + .1f;
        foreach (var gate in ExitGate.Live)
        {
            if (!gate.IsOpen || DepthOfFirstHero(gate, out _) <= .02f) continue;
            Stage(openWave, gate);
            return;
        }
    }

    private void Stage(int wave, ExitGate gate)
    {
        if (staged.Exists(layout => layout.Wave == wave && layout.Node == gate.Target && layout.Kind == gate.Node && layout.Beyond == gate))
            return;
        var layout = NewLayout(wave, gate.Target, gate.Node, gate, Place.Origin);
        staged.Add(layout);
        Drive(layout);
        MistOver(layout, gate);
        Log.Info("[Roguelike] passage: mist over the next arena ahead");
    }

    private static void MistOver(Layout layout, ExitGate gate)
    {
        var slot = 0;
        for (var i = 0; i < ExitGate.Live.Count; i++)
            if (ExitGate.Live[i] == gate) slot = i;
        var centre = layout.Frame.Position;
        ArenaVeil.Cover(slot, centre, Vector3.Distance(centre, gate.Mouth + GorgeLength * gate.Out) + 4);
    }

    private void Embark(ExitGate gate, RouteAddress node, RouteNode kind, int wave)
    {
        if (journey is not null) return;
        var next = Take(wave, node, kind, gate, Place.Origin);
        MistOver(next, gate);
        journey = new(gate, next, Clock.RealNow);
        Drive(next);
        openWave = 0;
        Run(CloseBehind(gate));
    }

    /// <summary>
    /// Lets the mouth of a gate cave in as soon as its stones fall neither into the camera nor onto a hero who follows the first one. The
    /// hand-over closes it at the latest.
    /// </summary>
    private static IEnumerator<Wait> CloseBehind(ExitGate gate)
    {
        while (gate != null && (IsCameraUnderRockfall(gate) || IsHeroUnderRockfall(gate))) yield return Wait.Frame;
        if (gate != null) gate.CloseBehind();
    }

    private static bool IsCameraUnderRockfall(ExitGate gate)
    {
        var camera = Camera.Main;
        return camera != null && gate.IsUnderRockfall(camera.Transform.Position);
    }

    private static bool IsHeroUnderRockfall(ExitGate gate)
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (IsAlive(hero) && gate.IsUnderRockfall(hero.Transform.Position)) return true;
        return false;
    }

    private sealed record Journey(ExitGate Gate, Layout Next, double Since);
}
