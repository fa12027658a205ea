namespace Roguelike.Rig;

/// <summary>Measures how fast a body really moves over the ground, without the jolts of single frames.</summary>
internal struct GroundSpeed(Vector3 at)
{
    private Vector3 last = at;

    public Vector3 Velocity { get; private set; }

    public float Speed { get; private set; }

    /// <param name="longest">Metres above which a step is a change of place, not a run.</param>
    public void Measure(Vector3 now, float longest, float seconds)
    {
        var step = Ground.Flat(now - last);
        last = now;
        if (step.Length() > longest) step = default;
        var share = 1 - MathF.Exp(-25 * seconds);
        Velocity += (step / seconds - Velocity) * share;
        Speed += (step.Length() / seconds - Speed) * share;
    }
}
