using Content.Rigging;

namespace Content.Motion;

/// <summary>An animation as it is written down, before it is computed for a body.</summary>
/// <param name="Seconds">Seconds of one round at its own speed.</param>
public abstract record Clip(string Name, float Seconds, bool Loops)
{
    /// <summary>Moments, from 0 to 1, at which the pose of a body must be computed. Poses between them are interpolated.</summary>
    public abstract float[] Frames { get; }

    /// <summary>Returns a function that gives a body's posture at each moment from 0 to 1.</summary>
    public abstract Func<float, Posture> On(Skeleton body);
}
