namespace Roguelike.Rig;

/// <summary>What sets one kind of body apart: its gaits, how its actions run, where its weapon points, how it bends and falls.</summary>
/// <param name="Clips">The name of the rig whose clips it plays.</param>
public sealed record RigProfile(string Clips)
{
    /// <summary>The height its clips were made for.</summary>
    public float BaseScale { get; init; } = 1;

    /// <summary>From slow to fast: the clip, the speed at which its feet don't slide, and the speed at which it is fully on.</summary>
    public required (string Clip, float Natural, float Blend)[] Gaits { get; init; }

    /// <summary>In steps a second.</summary>
    public float MaxCadence { get; init; }

    public BladeKey[]? MoveBlade { get; init; }

    public BladeKey[]? IdleBlade { get; init; }

    public Vector3 CarryUpperArm { get; init; }

    public Vector3 CarryForeArm { get; init; }

    /// <summary>Degrees that a small hit bends him; with 0 the whole body rocks.</summary>
    public float HitRecoil { get; init; }

    public float Breath { get; init; }

    /// <summary>Its arms can act while its legs go on walking.</summary>
    public bool OverLegs { get; init; }

    /// <summary>It guards with the blade before its face.</summary>
    public bool GuardsHigh { get; init; }

    public bool BowGuard { get; init; }

    /// <summary>How far the back may lean during an action, while walking, and sideways. 0 sets no limit.</summary>
    public float MaxBend { get; init; }

    public float MaxGaitLean { get; init; }

    public float MaxSideBend { get; init; }

    public float SweepTwist { get; init; }

    public Vector3 CockUpperArm { get; init; }

    public Vector3 CockForeArm { get; init; }

    public Vector3 OffHandBlade { get; init; }

    public Vector3 OffHand { get; init; }

    public Vector3 HitArm { get; init; }

    /// <summary>The clips for hits from the right and from the left.</summary>
    public string[]? SideHits { get; init; }

    public float AimYaw { get; init; }

    public float StanceYawAtStart { get; init; }

    public float StanceYaw { get; init; }

    public string? ThrowArm { get; init; }

    public string? WeaponHand { get; init; }

    /// <summary>The size of the stone in the hand that throws.</summary>
    public float HandRock { get; init; }

    public DeathKeys Death { get; init; }

    public required Func<RigAnimator.Action, ActionPose> Pose { get; init; }
}
