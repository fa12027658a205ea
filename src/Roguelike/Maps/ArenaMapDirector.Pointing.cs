namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>The map comes up first and shows where one can go.</summary>
    private const float MapSeconds = 5;

    /// <summary>Tells this machine's player that he can go on, and on which side as long as he sees no open gate.</summary>
    private IEnumerator<Wait> PointTheWay()
    {
        yield return Wait.Seconds(MapSeconds);
        var told = false;
        while (journey is null && Find.First<RoguelikeGameController>() is var run && run != null && run.Hero != null
            && Camera.Main is var view && view != null)
        {
            var here = run.Hero.Transform.Position;
            var nearest = ExitGate.Live.Where(static gate => gate.IsOpen).MinBy(gate => Vector3.DistanceSquared(gate.Mouth, here));
            if (nearest == null) yield break;
            var isSeen = ExitGate.Live.Any(gate => gate.IsOpen && Bearing.Of(view.Transform.Forward, gate.Mouth - here) is null);
            if (!isSeen) Herald.Tell($"The way on is {Bearing.Of(view.Transform.Forward, nearest.Mouth - here)}", 2.5f);
            else if (!told) Herald.Tell("The way is open!", 2.5f);
            told = true;
            yield return Wait.Seconds(4);
        }
    }
}
