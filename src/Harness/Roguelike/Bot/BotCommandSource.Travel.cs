using System.Numerics;

namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    /// <summary>
    /// Metres below which a frame's step counts as standing still, and metres past a gate's mouth to which the bot walks.
    /// </summary>
    private const float LeastStep = .012f, GateWalkDepth = 11.2f;

    /// <summary>Degrees off a blocked way, in the order in which they are tried.</summary>
    private static readonly float[] DetourAngles = [60, 90, 120, 150, 180];

    private ExitGate? nearedGate;
    private ArenaMapDirector? director;
    private RouteStop? chosenStop;
    private CharacterBody? body;
    private Vector3 lastPosition;
    private float pushingSeconds;
    private double detourStartedAt, detourUntil, nextPinLogAt;
    private int detourSign = 1;

    /// <summary>Moves on between fights: out of the gorge, to an offer, to the hoard, and through a gate.</summary>
    private void SeekChest(ref PlayerCommands commands)
    {
        if (director == null) director = Find.First<ArenaMapDirector>();
        if (director != null && director.WayIn(Position) is { } inside)
        {
            Walk(ref commands, inside, 0);
            return;
        }
        if (RouteStop.Claimed == null && !ExitGate.AnyOpen && PickStop().OrNull() is { } stop)
        {
            Walk(ref commands, stop.Transform.Position, .8f);
            return;
        }
        if (seekChests && Find.First<RewardChest>() is { IsUnsealed: true, Claimed: false } chest)
        {
            Walk(ref commands, chest.Transform.Position, 1.6f);
            return;
        }
        if (PickRoute().OrNull() is { } gate) WalkThrough(ref commands, gate);
    }

    private void Walk(ref PlayerCommands commands, Vector3 goal, float stopDistance)
    {
        var toGoal = FlatOffset(goal);
        commands.Move = toGoal.Length() > stopDistance ? DirectionToMove(toGoal.Unit()) : default;
    }

    private void WalkThrough(ref PlayerCommands commands, ExitGate gate)
    {
        var fromMouth = -FlatOffset(gate.Mouth);
        if (gate != nearedGate && fromMouth.Length() <= 14)
        {
            nearedGate = gate;
            Log.Info($"[Roguelike] bot nearing the {gate.Node} passage");
        }
        var depth = Vector3.Dot(fromMouth, gate.Out);
        var sideways = MathF.Abs(Vector3.Dot(fromMouth, Vector3.Cross(Vector3.UnitY, gate.Out)));
        Walk(ref commands, gate.Mouth + gate.Out * (depth < .5f && sideways > 1.2f ? -1.5f : GateWalkDepth), .5f);
    }

    private RouteStop? PickStop()
    {
        var isWeak = LowestPartyHealth() < .6f;
        var stop = Enum.TryParse<RouteOffer>(Switches.Stop.Text, ignoreCase: true, out var requested) ? Nearest(requested) : null;
        if (stop == null) stop = Nearest(isWeak ? RouteOffer.Hearth : RouteOffer.SwordPost);
        if (stop == null) stop = Nearest(isWeak ? RouteOffer.Bread : RouteOffer.Kinsman);
        if (stop == null) stop = Nearest(null);
        if (stop != null && stop != chosenStop) Log.Info($"[Roguelike] bot heading for the {stop.Offer} offer");
        chosenStop = stop;
        return stop;

        RouteStop? Nearest(RouteOffer? offer) => RouteStop.Nearest(Position, offer, 60);
    }

    private ExitGate? PickRoute()
    {
        var (bestGate, bestScore) = (default(ExitGate), int.MinValue);
        foreach (var gate in ExitGate.Live)
        {
            if (!gate.IsOpen || RouteScore(gate.Node) + TrailBonus(gate) is var score && score <= bestScore) continue;
            (bestGate, bestScore) = (gate, score);
        }
        return bestGate;
    }

    private static int RouteScore(RouteNode place)
    {
        if (SettingValues.Split(Switches.Route.Text).Contains(place.ToString(), StringComparer.OrdinalIgnoreCase)) return 10;
        var run = Find.First<RoguelikeGameController>();
        var isEvenWave = run == null || run.CurrentWave % 2 == 0;
        return place switch
        {
            RouteNode.Village => Find.All<AllyFollower>().Length < 4 ? 3 : 0,
            RouteNode.Watchtower => LowestPartyHealth() < .5f ? 4 : 0,
            RouteNode.UlmarCamp => isEvenWave ? 2 : 1,
            _ => isEvenWave ? 1 : 2,
        };
    }

    /// <summary>
    /// Returns a score that outweighs all others. Gates on a great boss's trail get it while the bot is to follow that, and gates off
    /// the trail where the bot is to leave it.
    /// </summary>
    private static int TrailBonus(ExitGate gate)
    {
        if (UltimateRoute.FollowSign is not { } sign) return 0;
        var route = UltimateRoute.Routes(ArenaMapDirector.RunSeed, gate.Target.Tier / RouteMap.TiersPerAct)
            .FirstOrDefault(route => route.Boss.TrailSign == sign);
        if (route is null) return 0;
        var isBeyondBreak = UltimateRoute.BreakAtTier >= 0 && gate.Target.Tier % (2 * RouteMap.TiersPerAct) >= UltimateRoute.BreakAtTier;
        return route.Nodes.Contains(gate.Target) == isBeyondBreak ? 0 : 100000;
    }

    /// <summary>Returns the smallest share of health that is left to a hero whom rest can heal, or 1.</summary>
    private static float LowestPartyHealth()
    {
        var lowest = 1f;
        foreach (var other in SceneQuery.All<PlayerController>())
            if (other.Health.OrNull() is { IsDead: false, MaxHealth: > 0 } health && !other.Stats.SkipsWaveHealing)
                lowest = MathF.Min(lowest, health.NormalizedHealth);
        return lowest;
    }

    /// <summary>Turns aside when the hero has pushed against an obstacle for a while, until the way ahead is free.</summary>
    private Vector2 SlideIfStuck(Vector2 move)
    {
        var isPushing = move.LengthSquared() > .01f;
        var moved = Ground.Distance(Position, lastPosition);
        lastPosition = Position;
        if (moved >= LeastStep) pushingSeconds = 0;
        else if (isPushing) pushingSeconds += Clock.Delta;
        if (pushingSeconds > .9f) BeginDetour(move);
        if (!isPushing || Now >= detourUntil) return move;
        if (body == null) body = hero.Get<CharacterBody>();
        var direction = WorldDirection(move);
        if (moved >= LeastStep && HarnessStallProbe.FreeRun(body!, direction, 3, out _) >= 3)
        {
            Log.Info($"[Roguelike] bot detour over after {Now - detourStartedAt:0.0}s");
            detourUntil = 0;
            return move;
        }
        foreach (var angle in DetourAngles)
        {
            var detour = Vector3.Transform(direction, Rotations.About(Vector3.UnitY, angle * detourSign));
            if (HarnessStallProbe.FreeRun(body!, detour, 1.5f, out _) >= 1.5f) return DirectionToMove(detour);
        }
        return DirectionToMove(Vector3.Transform(direction, Rotations.About(Vector3.UnitY, 90 * detourSign)));
    }

    private void BeginDetour(Vector2 move)
    {
        pushingSeconds = 0;
        detourSign = -detourSign;
        (detourStartedAt, detourUntil) = (Now, Now + 6);
        Log.Info("[Roguelike] bot sliding off a wall");
        if (Now < nextPinLogAt) return;
        nextPinLogAt = Now + 10;
        HarnessStallProbe.LogPin(hero, WorldDirection(move));
        if (target != null) Log.Info($"[HarnessStall] bot was chasing {target.Name} at ({target.Position.X:0.0},{target.Position.Z:0.0})");
    }
}
