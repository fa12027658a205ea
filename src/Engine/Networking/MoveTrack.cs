using System.Numerics;

namespace Engine.Networking;

/// <summary>
/// The places of an object in the last moments. They arrive late and in bursts, so the object is shown a moment behind them and moves
/// evenly.
/// </summary>
internal sealed class MoveTrack
{
    /// <summary>Most seconds that a movement is continued beyond the last known place, since the object may have stopped.</summary>
    private const double ContinuedSeconds = .1;

    /// <summary>Seconds in which the object comes up to places that are heard of late.</summary>
    private const double CatchUpSeconds = .25;

    private readonly (double At, Vector3 Position, Quaternion Rotation)[] marks = new (double, Vector3, Quaternion)[8];
    private int count;

    /// <summary>Whether the last known place begins a movement. How fast it goes on isn't known yet.</summary>
    private bool startsNow;

    /// <summary>The last place that was asked for.</summary>
    private (double At, Vector3 Position, Quaternion Rotation) seen;

    /// <summary>From where the object comes up to places heard of late, once the next place is asked for; null if there are none.</summary>
    private (Vector3 Position, Quaternion Rotation)? start;

    /// <summary>How far it still was from where they put it when it began to come up, and when that was.</summary>
    private (double At, Vector3 Position, Quaternion Rotation) gap;

    /// <summary>Starts a new track at a place, and forgets how the object came there.</summary>
    public void Begin(double at, Vector3 position, Quaternion rotation)
    {
        (count, startsNow, seen, start, gap.At) = (0, false, (at, position, rotation), null, double.NegativeInfinity);
        Put((at, position, rotation));
    }

    /// <summary>
    /// Adds a place. If it comes late, as after a standstill of the line, the object is already shown beyond the one before. From there it
    /// comes up quickly, instead of leaping.
    /// </summary>
    /// <param name="interval">
    /// Seconds between news while the object moves. If it stood and there were none for longer, it counts as having stood still until then.
    /// </param>
    /// <param name="shown">The time on the server's clock that is shown now.</param>
    public void Add(double at, Vector3 position, Quaternion rotation, double interval, double shown)
    {
        var last = Mark(0);
        var stood = count < 2 || last.Position == Mark(1).Position;
        if (seen.At > (stood ? at : last.At + interval)) start ??= Show(Math.Max(shown, seen.At));
        // Up to three messages in a row may get lost without the object having stood still.
        startsNow = stood && at - last.At > 4 * interval;
        if (startsNow) Put(last with { At = at - interval });
        Put((at, position, rotation));
    }

    /// <summary>Returns the object's place at a time on the server's clock, between two known places or a little beyond the last.</summary>
    public (Vector3 Position, Quaternion Rotation) PlaceAt(double at)
    {
        // The clock is turned back when all messages begin to take longer.
        if (at < seen.At) start ??= (seen.Position, seen.Rotation);
        if (start is { } from)
        {
            var now = Find(at);
            gap = (at, from.Position - now.Position, from.Rotation * Quaternion.Conjugate(now.Rotation));
            start = null;
        }
        var place = Show(at);
        seen = (at, place.Position, place.Rotation);
        return place;
    }

    /// <summary>Returns where the object is shown at a time, on its way to where it should be.</summary>
    private (Vector3 Position, Quaternion Rotation) Show(double at)
    {
        var place = Find(at);
        var left = (float)(1 - (at - gap.At) / CatchUpSeconds);
        return left > 0
            ? (place.Position + gap.Position * left, Quaternion.Slerp(Quaternion.Identity, gap.Rotation, left) * place.Rotation)
            : place;
    }

    /// <summary>Returns where the object should be at a time, by its known places.</summary>
    private (Vector3 Position, Quaternion Rotation) Find(double at)
    {
        var kept = Math.Min(count, marks.Length);
        var later = Mark(0);
        if (at >= later.At)
        {
            if (kept < 2 || startsNow) return (later.Position, later.Rotation);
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
