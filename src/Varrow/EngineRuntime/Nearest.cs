namespace Varrow.EngineRuntime;

/// <summary>Finds the nearest of several objects, measured over the ground. It allocates nothing, so it can be used in every frame.</summary>
/// <param name="within">Objects that aren't nearer than this are ignored.</param>
public struct Nearest<T>(Vector3 from, float within = float.PositiveInfinity)
    where T : class
{
    private float bestDistanceSquared = within * within;

    public T? Found { get; private set; }

    /// <summary>Remembers the candidate if it is nearer than all before it.</summary>
    /// <param name="scale">Factor on the squared distance, with which an object seems farther or nearer.</param>
    public void Weigh(T candidate, Vector3 position, float scale = 1)
    {
        var distanceSquared = Ground.DistanceSquared(position, from) * scale;
        if (distanceSquared < bestDistanceSquared) (Found, bestDistanceSquared) = (candidate, distanceSquared);
    }
}
