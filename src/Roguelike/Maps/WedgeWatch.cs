namespace Roguelike.Maps;

/// <summary>Notices when a body that wants to move hasn't got anywhere for a while.</summary>
public sealed class WedgeWatch
{
    public const float Seconds = 6;

    private Vector3 from;
    private double since = -1, last;

    public bool Tick(Vector3 position)
    {
        var now = Clock.Now;
        if (since < 0 || now - last > .5f || Vector3.DistanceSquared(from, position) > .25f) (from, since) = (position, now);
        last = now;
        if (now - since < Seconds) return false;
        since = -1;
        return true;
    }
}
