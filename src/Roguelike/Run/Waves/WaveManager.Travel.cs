namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Most seconds for which the first heroes in a new arena wait for the others.</summary>
    private const float ArrivalPatience = 20;

    /// <summary>Whether a living hero has gone half the way through a gate's gorge, which takes the whole party along.</summary>
    private static bool HeroPastThreshold(ExitGate gate)
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            var position = hero.Transform.Position;
            if (!hero.IsDead && gate.Holds(position) && gate.Depth(position) >= .5f) return true;
        }
        return false;
    }

    /// <summary>Opens the ways on, follows the party through the one that it takes, and lets it rest where the road has a stop.</summary>
    /// <param name="hoardWaits">Whether no hero has claimed the hoard yet.</param>
    private IEnumerator<Wait> TravelThroughPassage(bool hoardWaits)
    {
        if (mapDirector == null) yield break;
        var nextWave = WaveNumber + 1;
        while (true)
        {
            var gates = OpenExits(nextWave);
            if (gates.Count == 0) yield break;
            // Replaces the line that the way is open, since only the latest one can be read.
            if (hoardWaits) NewsFeed.TellAll("The hoard waits — but the way opens anyway.", 3);
            hoardWaits = false;
            ExitGate? taken = null;
            var frames = new TravelFrames();
            while (taken == null)
            {
                if (AllHeroesDead()) yield break;
                if (mapDirector.Staging) frames.Staging();
                foreach (var gate in gates)
                    if (taken == null && HeroPastThreshold(gate)) taken = gate;
                if (taken == null) yield return Wait.Frame;
            }
            var node = taken.Node;
            Commit(taken, nextWave);
            while (mapDirector.Travelling)
            {
                frames.Staging();
                if (Clock.Frame == mapDirector.HandOverFrame + 1) frames.HandOver = Clock.RealDelta;
                yield return Wait.Frame;
            }
            yield return Wait.For(frames.Follow(mapDirector));
            var waitUntil = Clock.Now + ArrivalPatience;
            while (!mapDirector.PartyArrived() && Clock.Now < waitUntil && !AllHeroesDead()) yield return Wait.Frame;
            HeroEvents.BroadcastGateTraveled();
            Log.Info($"{LogMarkers.Travelled} {nextWave} map ({node})");
            if (RouteMap.IsFight(node))
            {
                campAhead = node == RouteNode.UlmarCamp;
                yield break;
            }
            yield return Wait.For(RestAtStop());
            if (AllHeroesDead()) yield break;
            ShowRouteArrival(node);
            yield return Wait.RealSeconds(1.2f);
        }
    }

    private IReadOnlyList<ExitGate> OpenExits(int nextWave)
    {
        var (tier, index) = RouteTrail.Current;
        var allies = CountAllies();
        RouteNode[] kinds =
            [.. RouteMap.Exits(ArenaMapDirector.RunSeed, tier, index).Select(exit => RouteMap.Effective(exit.Kind, allies))];
        var gates = mapDirector!.OpenPassages(kinds, nextWave);
        if (gates.Count == 0) return gates;
        Log.Info($"[Roguelike] passages opened: {string.Join(" | ", kinds)} (tier {tier})");
        NewsFeed.Tell("The way is open!", 2.5f);
        CoopFx.Send(CoopFx.Kind.ExitOpened, new(tier, index, 0), nextWave, RouteMap.Pack(kinds), reliable: true);
        return gates;
    }

    private void Commit(ExitGate gate, int nextWave)
    {
        var (tier, index) = gate.Target;
        RouteTrail.MoveTo(tier, index, gate.Node);
        Log.Info($"{LogMarkers.PassageCommitted}{gate.Node} (tier {tier})");
        ReportTrail();
        CoopFx.Send(CoopFx.Kind.MapTransition, new(tier, index, 0), nextWave, (byte)gate.Node, reliable: true);
        mapDirector!.TravelThrough(gate, nextWave);
    }

    /// <summary>Tells the party how far it has come on the trails to great bosses.</summary>
    private static void ReportTrail()
    {
        var trail = RouteTrail.Visited;
        var previousTrail = trail.Take(trail.Count - 1).ToArray();
        var (tier, index) = RouteTrail.Current;
        if (previousTrail.Length == 0 || tier % RouteMap.TiersPerAct is 0 or RouteMap.TiersPerAct - 1) return;
        var seed = ArenaMapDirector.RunSeed;
        var routesBefore = UltimateRoute.AliveRoutes(seed, previousTrail);
        var routesAlive = UltimateRoute.AliveRoutes(seed, trail);
        foreach (var route in routesBefore)
            Log.Info(
                $"[Roguelike] {route.Boss.TrailSign} route: {UltimateRoute.Taken(route, trail)} of {route.Length} taken, "
                + $"alive {routesAlive.Any(other => other.Boss == route.Boss)} (tier {tier} node {index})");
        var message = routesAlive.Count switch
        {
            > 1 => UltimateRoute.RoutesTogether,
            1 when UltimateRoute.Complete(routesAlive[0], trail) => routesAlive[0].Boss.TrailComplete,
            1 => string.Format(routesAlive[0].Boss.TrailProgress, UltimateRoute.Taken(routesAlive[0], trail), routesAlive[0].Length),
            _ => routesBefore.Count > 0 ? UltimateRoute.RouteBroken : null,
        };
        if (message is not null) NewsFeed.TellAll(message, 3.5f);
    }
}
