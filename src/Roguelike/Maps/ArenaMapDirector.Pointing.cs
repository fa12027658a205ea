namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>The map comes up first and shows where one can go.</summary>
    private const float MapSeconds = 5;

    /// <summary>Tells this machine's player that he can go on, and on which side as long as he sees no open gate.</summary>
    private IEnumerator<Wait> PointTheWay()
    {
        yield return Wait.Seconds(MapSeconds);
        // A hoard that still waits comes first, and calls by itself.
        while (RewardChest.Waiting != null) yield return Wait.Seconds(1);
        var line = "The way is open!";
        while (SideOfTheWay() is { } side)
        {
            if (side.Length > 0) line = $"The way on is {side}";
            if (line.Length > 0) Herald.Tell(line, 2.5f);
            line = "";
            yield return Wait.Seconds(4);
        }
    }

    /// <summary>Empty while he sees an open gate, and nothing once nobody has to go there any more.</summary>
    private string? SideOfTheWay()
    {
        var run = Find.First<RoguelikeGameController>();
        var view = Camera.Main;
        if (journey is not null || run == null || run.Hero == null || view == null) return null;
        var (here, looks) = (run.Hero.Transform.Position, view.Transform.Forward);
        var open = ExitGate.Live.Where(static gate => gate.IsOpen).OrderBy(gate => Vector3.DistanceSquared(gate.Mouth, here)).ToArray();
        if (open.Length == 0) return null;
        var sides = open.Select(gate => Bearing.Of(looks, gate.Mouth - here)).ToArray();
        return sides.Contains(null) ? "" : sides[0];
    }
}
