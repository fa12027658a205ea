namespace Roguelike.Rig;

/// <summary>How one kind of body is animated: its gaits, how its actions run, where its weapon points, how it bends and falls.</summary>
/// <param name="Clips">Name of the rig whose clips it plays.</param>
public sealed record RigProfile(string Clips)
{
    /// <summary>Scale of the body for which its clips were made.</summary>
    public float BaseScale { get; init; } = 1;

    /// <summary>
    /// The gaits from slow to fast: the clip, the speed at which its feet don't slide, and the speed at which it is fully blended in.
    /// </summary>
    public required (string Clip, float Natural, float Blend)[] Gaits { get; init; }

    /// <summary>Most steps per second.</summary>
    public float MaxCadence { get; init; }

    public BladeKey[]? MoveBlade { get; init; }

    public BladeKey[]? IdleBlade { get; init; }

    public Vector3 CarryUpperArm { get; init; }

    public Vector3 CarryForeArm { get; init; }

    /// <summary>Degrees by which a small hit bends the body. With 0 the whole body rocks instead.</summary>
    public float HitRecoil { get; init; }

    public float Breath { get; init; }

    /// <summary>Whether the arms can act while the legs go on walking.</summary>
    public bool OverLegs { get; init; }

    /// <summary>Whether the body guards with the blade in front of its face.</summary>
    public bool GuardsHigh { get; init; }

    public bool BowGuard { get; init; }

    /// <summary>
    /// Most degrees that the back leans during an action. <see cref="MaxGaitLean"/> applies while walking, <see cref="MaxSideBend"/> to
    /// the side. 0 sets no limit.
    /// </summary>
    public float MaxBend { get; init; }

    public float MaxGaitLean { get; init; }

    public float MaxSideBend { get; init; }

    public float SweepTwist { get; init; }

    public Vector3 CockUpperArm { get; init; }

    public Vector3 CockForeArm { get; init; }

    public Vector3 OffHandBlade { get; init; }

    public Vector3 OffHand { get; init; }

    public Vector3 HitArm { get; init; }

    /// <summary>The clips for blows that push the body to its right and to its left.</summary>
    public string[]? SideHits { get; init; }

    public float AimYaw { get; init; }

    public float StanceYawAtStart { get; init; }

    public float StanceYaw { get; init; }

    public string? ThrowArm { get; init; }

    public string? WeaponHand { get; init; }

    /// <summary>Size of the stone in the throwing hand; 0 for none.</summary>
    public float HandRock { get; init; }

    public DeathKeys Death { get; init; }

    public required Func<RigAnimator.Action, ActionPose> Pose { get; init; }
}
