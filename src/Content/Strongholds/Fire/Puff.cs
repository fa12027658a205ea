using System.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>A single puff of smoke, dust or fire, from beginning to end.</summary>
internal readonly record struct Puff
{
    /// <summary>Place at which the puff appears.</summary>
    public Vector3 From { get; init; }

    /// <summary>Initial velocity, in metres a second.</summary>
    public Vector3 Velocity { get; init; }

    /// <summary>Rate at which the air slows the puff down, in 1/s.</summary>
    public float Drag { get; init; }

    /// <summary>Seconds until the puff appears; in an endless column, the share of its lifetime that it is ahead of others.</summary>
    public float Delay { get; init; }

    /// <summary>Seconds from when the puff appears until it is gone.</summary>
    public float Lifetime { get; init; }

    /// <summary>Radius at first, in metres.</summary>
    public float StartSize { get; init; }

    /// <summary>Radius at the end, in metres.</summary>
    public float EndSize { get; init; }

    public Vector4 Tint { get; init; }

    /// <summary>How much the wind carries the puff along: 0 for heavy dust, 1 for smoke.</summary>
    public float Wind { get; init; }

    /// <summary>Share of the puff that burns at first.</summary>
    public float Heat { get; init; }
}
