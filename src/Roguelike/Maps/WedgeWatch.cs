namespace Roguelike.Maps;

/// <summary>Notices when a body that wants to move hasn't got anywhere for a while.</summary>
public sealed class WedgeWatch
{
    /// <summary>Seconds after which a body counts as stuck.</summary>
    public const float Seconds = 6;

    private Vector3 startPosition;
    private double since = -1, last;

    /// <summary>
    /// Called in every frame in which the body wants to move. Returns whether it has stayed within half a metre for too long, and then
    /// starts anew.
    /// </summary>
    public bool Tick(Vector3 position)
    {
        var now = Clock.Now;
        // A body that has got on, or didn't want to move for half a second, gets the whole time again.
        if (since < 0 || now - last > .5f || Vector3.DistanceSquared(startPosition, position) > .25f)
        {
            startPosition = position;
            since = now;
        }
        last = now;
        if (now - since < Seconds) return false;
        since = -1;
        return true;
    }
}
