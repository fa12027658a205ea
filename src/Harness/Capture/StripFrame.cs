namespace Harness.Capture;

/// <summary>The moment of one picture. Speeds are over the time since the last picture; heights are in the actor's own space.</summary>
public sealed class StripFrame
{
    /// <summary>Nobody measures how near a blade is.</summary>
    public const float NoGap = -9;

    public int Index { get; init; }

    public float T { get; init; }

    /// <summary>Somebody was hurt since the last picture.</summary>
    public bool Hit { get; init; }

    public bool Iframes { get; init; }

    public bool Charge { get; init; }

    public bool Guard { get; init; }

    public bool Windup { get; init; }

    /// <summary>A stone left a hand since the last picture.</summary>
    public bool Release { get; init; }

    public string Clip { get; init; } = "";

    /// <summary>How fast the slower foot slid; -1 without feet. A planted foot doesn't.</summary>
    public float FootSpeed { get; init; } = -1;

    public float HandSpeed { get; init; }

    /// <summary>How far ahead the faster hand was at its fastest.</summary>
    public float HandReach { get; init; }

    public float HandTop { get; init; }

    public float HipsYaw { get; init; }

    public float Hips { get; init; }

    public float Head { get; init; }

    /// <summary>How far from the hand a thrown stone appeared, or -1.</summary>
    public float ReleaseGap { get; init; } = -1;

    /// <summary>The weapon's point above the ground, or -1.</summary>
    public float Tip { get; init; } = -1;

    public float BodySpeed { get; init; }

    /// <summary>Steps a second as the body says, and as its feet tell.</summary>
    public float Cadence { get; init; }

    public float StepRate { get; init; }

    /// <summary>How far the blade was from the body it was meant for, where that is measured.</summary>
    public float Gap { get; init; } = NoGap;
}
