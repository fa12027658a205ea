namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>The map comes up first and shows where one can go.</summary>
    private const float MapSeconds = 5;

    /// <summary>From here its mouth may lie aside, and still he can't miss it.</summary>
    private const float BeforeTheGate = 9;

    private readonly List<Vector3> waysOn = [];

    /// <summary>Tells this machine's player that he can go on, and on which side as long as he sees no open gate.</summary>
    private IEnumerator<Wait> PointTheWay()
    {
        yield return Wait.Seconds(MapSeconds);
        // A hoard that still waits comes first, and calls by itself.
        while (RewardChest.Waiting != null && WaysOn().Count > 0) yield return Wait.Seconds(1);
        // Whoever was quick has gone on by now.
        if (WaysOn().Count > 0 && SideOfTheWay() is null) Herald.Tell("The way is open!", 2.5f);
        while (WaysOn().Count > 0)
        {
            Herald.Tell(new News.Way("The way on is", SideOfTheWay, 2.5f));
            yield return Wait.Seconds(4);
        }
    }

    /// <summary>Behind him the rocks have come down. Whoever turns back to them hears where it goes on, until he has walked in.</summary>
    private IEnumerator<Wait> PointTheWayIn()
    {
        while (walkingIn)
        {
            yield return Wait.Seconds(3);
            Herald.Tell(new News.Way("The way on is", SideOfTheWayIn, 2.5f));
        }
    }

    private string? SideOfTheWayIn() =>
        game != null && game.Hero != null && game.Hero.Transform.Position is var at && WayIn(at) is { } inside ? Bearing.Of(inside - at) : null;

    /// <summary>None while he sees an open gate, stands before one, or has nowhere to go any more.</summary>
    private string? SideOfTheWay()
    {
        string? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var way in WaysOn())
        {
            var side = way.Length() < BeforeTheGate ? null : Bearing.Of(way);
            if (side is null) return null;
            if (way.Length() >= least) continue;
            (nearest, least) = (side, way.Length());
        }
        return nearest;
    }

    /// <summary>From this machine's hero to the open gates.</summary>
    private List<Vector3> WaysOn()
    {
        waysOn.Clear();
        if (game == null) game = Find.First<RoguelikeGameController>();
        if (journey is not null || game == null || game.Hero == null) return waysOn;
        foreach (var gate in ExitGate.Live)
            if (gate.IsOpen) waysOn.Add(Ground.Flat(gate.Mouth - game.Hero.Transform.Position));
        return waysOn;
    }
}
