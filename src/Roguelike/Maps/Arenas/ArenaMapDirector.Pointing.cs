namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>Seconds before the first hint, in which the map appears and shows the ways on.</summary>
    private const float HintDelaySeconds = 5;

    /// <summary>Metres from a gate within which a player needs no hint, even if its mouth is out of view.</summary>
    private const float NoHintRadius = 9;

    private readonly List<Vector3> exitOffsets = [];

    /// <summary>Tells this machine's player on which side the way on is, as long as he sees no open gate.</summary>
    private IEnumerator<Wait> HintAtExits()
    {
        yield return Wait.Seconds(HintDelaySeconds);
        // A hoard that still waits comes first, and calls the player by itself.
        while (RewardChest.Waiting != null && FindExitOffsets().Count > 0) yield return Wait.Seconds(1);
        while (FindExitOffsets().Count > 0)
        {
            NewsFeed.Tell(new News.SideHint("The way on is", FindExitSide, 2.5f));
            yield return Wait.Seconds(4);
        }
    }

    /// <summary>
    /// Tells a player who is still in the gorge on which side the new arena lies, until he has walked in. He may have turned towards
    /// the fallen rocks behind him.
    /// </summary>
    private IEnumerator<Wait> HintAtArena()
    {
        while (walkingIn)
        {
            yield return Wait.Seconds(3);
            NewsFeed.Tell(new News.SideHint("The way on is", FindArenaSide, 2.5f));
        }
    }

    /// <summary>Returns the side on which the new arena lies for a hero in the gorge. Null once he has left it, or looks that way.</summary>
    private string? FindArenaSide()
    {
        if (game == null || game.Hero == null) return null;
        var position = game.Hero.Transform.Position;
        // The arena's middle stays ahead of a player who walks in along the wall. A point near the entrance would end up beside him.
        return WayIn(position) is null ? null : DirectionHint.Of(Center);
    }

    /// <summary>
    /// Returns the side on which the nearest open gate lies. Null if the player sees an open gate, stands before one, or has none left
    /// to go to.
    /// </summary>
    private string? FindExitSide()
    {
        string? nearest = null;
        var leastDistance = float.PositiveInfinity;
        foreach (var offset in FindExitOffsets())
        {
            var side = offset.Length() < NoHintRadius ? null : DirectionHint.Of(game!.Hero!.Transform.Position + offset);
            if (side is null) return null;
            if (offset.Length() >= leastDistance) continue;
            (nearest, leastDistance) = (side, offset.Length());
        }
        return nearest;
    }

    /// <summary>Returns the vectors from this machine's hero to all open gates.</summary>
    private List<Vector3> FindExitOffsets()
    {
        exitOffsets.Clear();
        if (game == null) game = Find.First<RoguelikeGameController>();
        if (journey is not null || game == null || game.Hero == null) return exitOffsets;
        foreach (var gate in ExitGate.Live)
            if (gate.IsOpen) exitOffsets.Add(Ground.Flat(gate.Mouth - game.Hero.Transform.Position));
        return exitOffsets;
    }
}
