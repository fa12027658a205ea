using System.Numerics;

namespace Harness.Roguelike;

public sealed partial class BotCommandSource
{
    private const float Stillness = .012f, GateDepth = 11.2f;

    private static readonly float[] DetourAngles = [60, 90, 120, 150, 180];

    private ExitGate? nearedGate;
    private ArenaMapDirector? director;
    private RouteStop? headedFor;
    private CharacterBody? body;
    private Vector3 lastPosition;
    private float pressedIntoWallFor;
    private double detourStartedAt, detourUntil, nextPinLogAt;
    private int slideSign = 1;

    /// <summary>Moves on between fights: out of the gorge, to an offer, to the hoard, and through a gate.</summary>
    private void SeekChest(ref PlayerCommands commands)
    {
        if (director == null) director = Find.First<ArenaMapDirector>();
        if (director != null && director.WayIn(At) is { } inside)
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

    private void Walk(ref PlayerCommands commands, Vector3 goal, float stopAt)
    {
        var way = Way(goal);
        commands.Move = way.Length() > stopAt ? DirectionToMove(way.Unit()) : default;
    }

    private void WalkThrough(ref PlayerCommands commands, ExitGate gate)
    {
        var fromMouth = -Way(gate.Mouth);
        if (gate != nearedGate && fromMouth.Length() <= 14)
        {
            nearedGate = gate;
            Log.Info($"[Roguelike] bot nearing the {gate.Node} passage");
        }
        var along = Vector3.Dot(fromMouth, gate.Out);
        var side = MathF.Abs(Vector3.Dot(fromMouth, Vector3.Cross(Vector3.UnitY, gate.Out)));
        Walk(ref commands, gate.Mouth + gate.Out * (along < .5f && side > 1.2f ? -1.5f : GateDepth), .5f);
    }

    private RouteStop? PickStop()
    {
        var weak = LowestPartyHealth() < .6f;
        var stop = Enum.TryParse<RouteOffer>(Switches.Stop.Text, ignoreCase: true, out var asked) ? Nearest(asked) : null;
        if (stop == null) stop = Nearest(weak ? RouteOffer.Hearth : RouteOffer.SwordPost);
        if (stop == null) stop = Nearest(weak ? RouteOffer.Bread : RouteOffer.Kinsman);
        if (stop == null) stop = Nearest(null);
        if (stop != null && stop != headedFor) Log.Info($"[Roguelike] bot heading for the {stop.Offer} offer");
        headedFor = stop;
        return stop;

        RouteStop? Nearest(RouteOffer? offer) => RouteStop.Nearest(At, offer, 60);
    }

    private ExitGate? PickRoute()
    {
        var (best, score) = (default(ExitGate), int.MinValue);
        foreach (var gate in ExitGate.Live)
        {
            if (!gate.IsOpen || RouteScore(gate.Node) + TrailBonus(gate) is var own && own <= score) continue;
            (best, score) = (gate, own);
        }
        return best;
    }

    private static int RouteScore(RouteNode place)
    {
        if (SettingValues.Split(Switches.Route.Text).Contains(place.ToString(), StringComparer.OrdinalIgnoreCase)) return 10;
        var run = Find.First<RoguelikeGameController>();
        var even = run == null || run.CurrentWave % 2 == 0;
        return place switch
        {
            RouteNode.Village => Find.All<AllyFollower>().Length < 4 ? 3 : 0,
            RouteNode.Watchtower => LowestPartyHealth() < .5f ? 4 : 0,
            RouteNode.UlmarCamp => even ? 2 : 1,
            _ => even ? 1 : 2,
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
        var breaks = UltimateRoute.BreakAtTier >= 0 && gate.Target.Tier % (2 * RouteMap.TiersPerAct) >= UltimateRoute.BreakAtTier;
        return route.Nodes.Contains(gate.Target) == breaks ? 0 : 100000;
    }

    private static float LowestPartyHealth()
    {
        var lowest = 1f;
        foreach (var other in SceneQuery.All<PlayerController>())
            if (other.Health.OrNull() is { IsDead: false, MaxHealth: > 0 } health) lowest = MathF.Min(lowest, health.NormalizedHealth);
        return lowest;
    }

    /// <summary>Returns the direction to a goal, or out of the gorge if the hero must leave one first.</summary>
    private Vector3 OutOfGorgeFirst(Vector3 toTarget)
    {
        foreach (var passage in ArenaPassage.All)
            if (passage.InCorridor(At, 2.9f) && !passage.InCorridor(At + toTarget, PassageLayout.HalfWidth)) return -passage.Out;
        return toTarget.Unit();
    }

    /// <summary>Turns aside when the hero has pushed against an obstacle for a while, until the way ahead is free.</summary>
    private Vector2 SlideIfStuck(Vector2 move)
    {
        var wants = move.LengthSquared() > .01f;
        var moved = Ground.Distance(At, lastPosition);
        lastPosition = At;
        if (moved >= Stillness) pressedIntoWallFor = 0;
        else if (wants) pressedIntoWallFor += Clock.Delta;
        if (pressedIntoWallFor > .9f) BeginDetour(move);
        if (!wants || Now >= detourUntil) return move;
        if (body == null) body = hero.Get<CharacterBody>();
        var ahead = WorldDirection(move);
        if (moved >= Stillness && HarnessStallProbe.FreeRun(body!, ahead, 3, out _) >= 3)
        {
            Log.Info($"[Roguelike] bot detour over after {Now - detourStartedAt:0.0}s");
            detourUntil = 0;
            return move;
        }
        foreach (var angle in DetourAngles)
        {
            var turned = Vector3.Transform(ahead, Rotations.About(Vector3.UnitY, angle * slideSign));
            if (HarnessStallProbe.FreeRun(body!, turned, 1.5f, out _) >= 1.5f) return DirectionToMove(turned);
        }
        return DirectionToMove(Vector3.Transform(ahead, Rotations.About(Vector3.UnitY, 90 * slideSign)));
    }

    private void BeginDetour(Vector2 move)
    {
        pressedIntoWallFor = 0;
        slideSign = -slideSign;
        (detourStartedAt, detourUntil) = (Now, Now + 6);
        Log.Info("[Roguelike] bot sliding off a wall");
        if (Now < nextPinLogAt) return;
        nextPinLogAt = Now + 10;
        HarnessStallProbe.LogPin(hero, WorldDirection(move));
        if (target != null) Log.Info($"[HarnessStall] bot was chasing {target.Name} at ({target.Position.X:0.0},{target.Position.Z:0.0})");
    }
}
