namespace Roguelike.Rig;

/// <summary>How an action runs through its clip. All clip times go from 0 to 1.</summary>
public readonly record struct ActionPose()
{
    /// <summary>The clip. Without one the action moves the arms by rule.</summary>
    public string? State { get; init; }

    public float Start { get; init; }

    /// <summary>The height of the windup.</summary>
    public float Top { get; init; }

    public float Contact { get; init; }

    public float End { get; init; }

    /// <summary>How far a held windup drifts on in .9 seconds.</summary>
    public float HoldDrift { get; init; }

    /// <summary>The share of the windup in which the top is reached; 0 takes all of it.</summary>
    public float Raise { get; init; }

    /// <summary>Seconds of the last swing from the top to the contact; 0 runs evenly from the start.</summary>
    public float Swing { get; init; }

    /// <summary>Seconds from contact to the end, when shorter than the recovery.</summary>
    public float Follow { get; init; }

    public float StartFade { get; init; }

    public float EndFade { get; init; } = .15f;

    /// <summary>When the blade starts to cut, as a share of the time to contact.</summary>
    public float Cut { get; init; } = .5f;

    /// <summary>The legs go on walking under it.</summary>
    public bool Overlay { get; init; }

    public bool UpperOnly { get; init; }

    public BladeKey[]? Blade { get; init; }

    /// <summary>Where the body comes to rest after the recovery; 0 for nowhere.</summary>
    public float Settle { get; init; }

    public float SettleSeconds { get; init; }
}
