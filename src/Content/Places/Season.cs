namespace Content.Places;

/// <summary>
/// What the weather has done to a place. Every surface of the world reads it, so one and the same tree stands golden on the
/// moor, under snow in the frost and black in the ash.
/// </summary>
public sealed record Season
{
    /// <summary>How much snow lies on whatever looks up.</summary>
    public float Snow { get; init; }

    /// <summary>How far fire has gone over everything.</summary>
    public float Burnt { get; init; }

    /// <summary>How soaked the ground is.</summary>
    public float Wet { get; init; }

    /// <summary>The share of leaves that still hang.</summary>
    public float Leaves { get; init; } = 1;

    /// <summary>How thick mist lies on the ground.</summary>
    public float Mist { get; init; } = .3f;

    /// <summary>How strongly the air glows about the sun.</summary>
    public float Glow { get; init; } = 1;
}
