namespace Varrow.EngineRuntime;

/// <summary>Keeps the nearest of all whom it is shown, over the ground. It takes nothing from the heap, so it may be asked every frame.</summary>
/// <param name="within">Whoever isn't nearer than this doesn't count.</param>
public struct Nearest<T>(Vector3 from, float within = float.PositiveInfinity)
    where T : class
{
    private float best = within * within;

    public T? Found { get; private set; }

    /// <param name="scale">How much farther or nearer he seems, by the square.</param>
    public void Weigh(T one, Vector3 at, float scale = 1)
    {
        var distance = Ground.DistanceSquared(at, from) * scale;
        if (distance < best) (Found, best) = (one, distance);
    }
}
