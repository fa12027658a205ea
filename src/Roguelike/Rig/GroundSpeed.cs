namespace Roguelike.Rig;

/// <summary>Measures how fast a body really moves over the ground, without the jolts of single frames.</summary>
internal struct GroundSpeed(Vector3 at)
{
    private Vector3 lastPosition = at;

    public Vector3 Velocity { get; private set; }

    public float Speed { get; private set; }

    /// <param name="maxStep">Metres above which a step is a change of place, not a run.</param>
    public void Measure(Vector3 position, float maxStep, float seconds)
    {
        var moved = Ground.Flat(position - lastPosition);
        lastPosition = position;
        if (moved.Length() > maxStep) moved = default;
        // Nine tenths of a change show within a tenth of a second, whatever the frame rate.
        var smoothing = 1 - MathF.Exp(-25 * seconds);
        Velocity += (moved / seconds - Velocity) * smoothing;
        Speed += (moved.Length() / seconds - Speed) * smoothing;
    }
}
