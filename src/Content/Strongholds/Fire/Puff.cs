using System.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>A single puff of smoke, dust or fire, from beginning to end.</summary>
internal readonly record struct Puff
{
    public Vector3 From { get; init; }

    /// <summary>Initial velocity, in metres a second. <see cref="Drag"/> is the rate at which it is lost.</summary>
    public Vector3 Velocity { get; init; }

    public float Drag { get; init; }

    /// <summary>Seconds until the puff appears; in an endless column, the share of a life.</summary>
    public float Delay { get; init; }

    public float Lifetime { get; init; }

    public float StartSize { get; init; }

    public float EndSize { get; init; }

    public Vector4 Tint { get; init; }

    /// <summary>How much the wind carries the puff along.</summary>
    public float Wind { get; init; }

    /// <summary>Share of the puff that burns at first.</summary>
    public float Heat { get; init; }
}
