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

    /// <summary>Where the weapon points while the body walks; <see cref="IdleBlade"/> applies while it stands.</summary>
    public BladeKey[]? MoveBlade { get; init; }

    public BladeKey[]? IdleBlade { get; init; }

    /// <summary>
    /// Direction of the upper arm that carries the weapon while the body walks. Like all directions here, it is seen from the body
    /// (right, up, forward), and zero leaves the limb to the clip.
    /// </summary>
    public Vector3 CarryUpperArm { get; init; }

    public Vector3 CarryForeArm { get; init; }

    /// <summary>Degrees by which a small hit bends the body. With 0 the whole body rocks instead.</summary>
    public float HitRecoil { get; init; }

    /// <summary>Degrees by which the back moves while the body stands and breathes.</summary>
    public float Breath { get; init; }

    /// <summary>Whether the arms can act while the legs go on walking.</summary>
    public bool OverLegs { get; init; }

    /// <summary>Whether the body guards with the blade in front of its face.</summary>
    public bool GuardsHigh { get; init; }

    /// <summary>Whether the body guards with a bow.</summary>
    public bool BowGuard { get; init; }

    /// <summary>
    /// Most degrees that the back leans during an action. <see cref="MaxGaitLean"/> applies while walking, <see cref="MaxSideBend"/> to
    /// the side. 0 sets no limit.
    /// </summary>
    public float MaxBend { get; init; }

    public float MaxGaitLean { get; init; }

    public float MaxSideBend { get; init; }

    /// <summary>Degrees by which the body turns back for a sweeping blow.</summary>
    public float SweepTwist { get; init; }

    /// <summary>Direction of the upper arm that holds back a heavy blow. <see cref="CockForeArm"/> is that of the forearm.</summary>
    public Vector3 CockUpperArm { get; init; }

    public Vector3 CockForeArm { get; init; }

    /// <summary>Direction of the second weapon. <see cref="OffHand"/> is that of the free arm during a blow.</summary>
    public Vector3 OffHandBlade { get; init; }

    public Vector3 OffHand { get; init; }

    /// <summary>Direction in which the weapon's arm falls when the body is hit.</summary>
    public Vector3 HitArm { get; init; }

    /// <summary>The clips for blows that push the body to its right and to its left.</summary>
    public string[]? SideHits { get; init; }

    /// <summary>
    /// Degrees by which the chest turns aside to aim. The hips turn from <see cref="StanceYawAtStart"/> to <see cref="StanceYaw"/>.
    /// </summary>
    public float AimYaw { get; init; }

    public float StanceYawAtStart { get; init; }

    public float StanceYaw { get; init; }

    /// <summary>Name of the upper arm that throws. <see cref="WeaponHand"/> names the hand that holds the weapon.</summary>
    public string? ThrowArm { get; init; }

    public string? WeaponHand { get; init; }

    /// <summary>Size of the stone in the throwing hand; 0 for none.</summary>
    public float HandRock { get; init; }

    public DeathKeys Death { get; init; }

    public required Func<RigAnimator.Action, ActionPose> Pose { get; init; }
}
