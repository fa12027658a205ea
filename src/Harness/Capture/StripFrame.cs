namespace Harness.Capture;

/// <summary>
/// Measurements at the moment of one picture. Speeds are averages since the picture before; heights are in the actor's own space.
/// </summary>
public sealed class StripFrame
{
    /// <summary>Value of <see cref="Gap"/> while no blade is measured.</summary>
    public const float NoGap = -9;

    public int Index { get; init; }

    /// <summary>Seconds since the film began.</summary>
    public float T { get; init; }

    /// <summary>Whether a fighter lost health since the picture before.</summary>
    public bool Hit { get; init; }

    /// <summary>Whether the hero rolls.</summary>
    public bool Iframes { get; init; }

    public bool Charge { get; init; }

    public bool Guard { get; init; }

    public bool Windup { get; init; }

    /// <summary>Whether a stone left the actor's hand since the picture before.</summary>
    public bool Release { get; init; }

    public string Clip { get; init; } = "";

    /// <summary>Metres a second at which the slower foot slid, or -1 without feet. A planted foot doesn't slide.</summary>
    public float FootSpeed { get; init; } = -1;

    public float HandSpeed { get; init; }

    /// <summary>Metres by which the faster hand was ahead of the body when it was fastest.</summary>
    public float HandReach { get; init; }

    public float HandTop { get; init; }

    /// <summary>Degrees by which the hips are turned against the body.</summary>
    public float HipsYaw { get; init; }

    public float Hips { get; init; }

    public float Head { get; init; }

    /// <summary>Metres from the hand to the place where a thrown stone appeared, or -1.</summary>
    public float ReleaseGap { get; init; } = -1;

    /// <summary>Metres from the ground to the weapon's tip, or -1 without a weapon.</summary>
    public float Tip { get; init; } = -1;

    public float BodySpeed { get; init; }

    /// <summary>Steps a second by the body's animation. <see cref="StepRate"/> has those that were counted by its feet.</summary>
    public float Cadence { get; init; }

    public float StepRate { get; init; }

    /// <summary>Metres from the blade to its victim's body, or <see cref="NoGap"/>.</summary>
    public float Gap { get; init; } = NoGap;
}
