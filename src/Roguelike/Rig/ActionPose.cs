namespace Roguelike.Rig;

/// <summary>How an action runs through its clip. Times within a clip go from 0 to 1.</summary>
public readonly record struct ActionPose()
{
    /// <summary>Seconds of a held windup in which the clip moves on by <see cref="HoldDrift"/>.</summary>
    public const float HoldDriftSeconds = .9f;

    /// <summary>Name of the clip. Without one, the arms move by calculation.</summary>
    public string? State { get; init; }

    /// <summary>Time in the clip at which the action begins.</summary>
    public float Start { get; init; }

    /// <summary>Time in the clip at which the windup is at its highest.</summary>
    public float Top { get; init; }

    /// <summary>Time in the clip at which the weapon meets its target.</summary>
    public float Contact { get; init; }

    public float End { get; init; }

    /// <summary>How far the clip moves on while a windup is held.</summary>
    public float HoldDrift { get; init; }

    /// <summary>The share of the windup in which the top is reached; 0 takes all of it.</summary>
    public float Raise { get; init; }

    /// <summary>Seconds of the last swing from the top to the contact; 0 runs evenly from the start.</summary>
    public float Swing { get; init; }

    /// <summary>Seconds from contact to the end, when shorter than the recovery.</summary>
    public float Follow { get; init; }

    /// <summary>Seconds in which the clip fades in; 0 leaves them to the animator.</summary>
    public float StartFade { get; init; }

    public float EndFade { get; init; } = .15f;

    /// <summary>Share of the time to contact after which the blade cuts.</summary>
    public float Cut { get; init; } = .5f;

    /// <summary>Whether the legs go on walking during the action.</summary>
    public bool Overlay { get; init; }

    /// <summary>Whether the clip's legs are never used, not even while the body stands.</summary>
    public bool UpperOnly { get; init; }

    /// <summary>Path of the weapon, or null to leave it to the clip.</summary>
    public BladeKey[]? Blade { get; init; }

    /// <summary>Time in the clip at which the body has come to rest after the recovery; 0 if it has no such time.</summary>
    public float Settle { get; init; }

    /// <summary>Seconds from the end of the recovery until <see cref="Settle"/>.</summary>
    public float SettleSeconds { get; init; }
}
