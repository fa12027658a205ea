namespace Content.Places;

/// <summary>
/// The effect of the weather on a place. Every surface of the world reads it, so that the same tree is golden on the moor, under snow
/// in the frost and black in the ash.
/// </summary>
public sealed record Season
{
    /// <summary>How much snow lies on surfaces that face upwards, from 0 to 1.</summary>
    public float Snow { get; init; }

    /// <summary>How badly fire has charred everything, from 0 to 1.</summary>
    public float Burnt { get; init; }

    /// <summary>How wet the ground is, from 0 to 1.</summary>
    public float Wet { get; init; }

    /// <summary>Share of leaves that still hang.</summary>
    public float Leaves { get; init; } = 1;

    /// <summary>How thick the mist on the ground is.</summary>
    public float Mist { get; init; } = .3f;

    /// <summary>How strongly the air glows around the sun.</summary>
    public float Glow { get; init; } = 1;
}
