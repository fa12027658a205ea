using Content.Rigging;

namespace Content.Motion;

/// <summary>A movement as it is written down.</summary>
/// <param name="Seconds">How long one round takes at its own speed.</param>
public abstract record Clip(string Name, float Seconds, bool Loops)
{
    /// <summary>The moments at which a body has to be posed so that everything between can be read off.</summary>
    public abstract float[] Frames { get; }

    /// <summary>The posture of a body at every moment between 0 and 1.</summary>
    public abstract Func<float, Posture> On(Skeleton body);
}
