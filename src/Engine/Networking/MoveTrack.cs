using System.Numerics;

namespace Engine.Networking;

/// <summary>
/// The places of an object in the last moments. They arrive late and in bursts, so the object is shown a moment behind them and moves
/// evenly.
/// </summary>
internal sealed class MoveTrack
{
    /// <summary>Most seconds that a movement is continued beyond the last news, since the object may have stopped.</summary>
    private const double ContinuedSeconds = .1;

    private readonly (double At, Vector3 Position, Quaternion Rotation)[] marks = new (double, Vector3, Quaternion)[8];
    private int count;

    /// <summary>Starts a new track at a place, and forgets how the object came there.</summary>
    public void Begin(double at, Vector3 position, Quaternion rotation)
    {
        count = 0;
        Add(at, position, rotation);
    }

    /// <param name="interval">
    /// Seconds between news while the object moves. After a longer gap it counts as having stood still until then.
    /// </param>
    public void Add(double at, Vector3 position, Quaternion rotation, double interval = double.PositiveInfinity)
    {
        if (count > 0)
        {
            var last = Mark(0);
            // Up to three messages in a row may get lost without the object having stood still.
            if (at - last.At > 4 * interval) Put(last with { At = at - interval });
        }
        Put((at, position, rotation));
    }

    /// <summary>Returns the object's place at a time on the server's clock, between two known places or a little beyond the last.</summary>
    public (Vector3 Position, Quaternion Rotation) PlaceAt(double at)
    {
        var kept = Math.Min(count, marks.Length);
        var later = Mark(0);
        if (at >= later.At)
        {
            if (kept < 2) return (later.Position, later.Rotation);
            var before = Mark(1);
            if (later.At <= before.At) return (later.Position, later.Rotation);
            var ahead = (float)(Math.Min(at - later.At, ContinuedSeconds) / (later.At - before.At));
            return (later.Position + (later.Position - before.Position) * ahead, later.Rotation);
        }
        for (var back = 1; back < kept; back++)
        {
            var earlier = Mark(back);
            if (at >= earlier.At)
            {
                var share = (float)((at - earlier.At) / (later.At - earlier.At));
                return (Vector3.Lerp(earlier.Position, later.Position, share), Quaternion.Slerp(earlier.Rotation, later.Rotation, share));
            }
            later = earlier;
        }
        return (later.Position, later.Rotation);
    }

    private void Put((double At, Vector3 Position, Quaternion Rotation) mark) => marks[count++ % marks.Length] = mark;

    /// <param name="back">0 for the newest place, 1 for the one before, and so on.</param>
    private (double At, Vector3 Position, Quaternion Rotation) Mark(int back) => marks[(count - 1 - back) % marks.Length];
}
