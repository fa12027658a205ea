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

    /// <summary>Where the weapon points while the body walks, or null to leave it to the clip.</summary>
    public BladeKey[]? MoveBlade { get; init; }

    /// <summary>Where the weapon points while the body stands, or null to leave it to the clip.</summary>
    public BladeKey[]? IdleBlade { get; init; }

    /// <summary>
    /// Direction of the upper arm that carries the weapon while the body walks. Like all directions here, it is seen from the body
    /// (right, up, forward), and zero leaves the limb to the clip.
    /// </summary>
    public Vector3 CarryUpperArm { get; init; }

    /// <summary>Direction of the forearm that carries the weapon while the body walks.</summary>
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

    /// <summary>Whether the hand turns the weapon in a cut, so that its edge comes first.</summary>
    public bool LeadsWithEdge { get; init; } = true;

    /// <summary>Most degrees that the back leans during an action; 0 sets no limit.</summary>
    public float MaxBend { get; init; }

    /// <summary>Most degrees that the back leans while the body walks; 0 sets no limit.</summary>
    public float MaxGaitLean { get; init; }

    /// <summary>Most degrees that the back leans to the side during an action, if that is more than <see cref="MaxBend"/>.</summary>
    public float MaxSideBend { get; init; }

    /// <summary>Degrees by which the body turns back for a sweeping blow.</summary>
    public float SweepTwist { get; init; }

    /// <summary>Direction of the upper arm that holds back a heavy blow.</summary>
    public Vector3 CockUpperArm { get; init; }

    /// <summary>Direction of the forearm that holds back a heavy blow.</summary>
    public Vector3 CockForeArm { get; init; }

    /// <summary>Direction of the second weapon, in the left hand.</summary>
    public Vector3 OffHandBlade { get; init; }

    /// <summary>Direction of the left arm during a blow of the right one.</summary>
    public Vector3 OffHand { get; init; }

    /// <summary>Direction in which the weapon's arm falls when the body is hit.</summary>
    public Vector3 HitArm { get; init; }

    /// <summary>The clips for blows that push the body to its right and to its left.</summary>
    public string[]? SideHits { get; init; }

    /// <summary>Degrees by which the chest turns aside to aim.</summary>
    public float AimYaw { get; init; }

    /// <summary>Degrees by which the hips are turned aside when a shot begins.</summary>
    public float StanceYawAtStart { get; init; }

    /// <summary>Degrees by which the hips are turned aside once the bow is drawn, and while the body does nothing.</summary>
    public float StanceYaw { get; init; }

    /// <summary>Name of the bone of the upper arm that throws, or null.</summary>
    public string? ThrowArm { get; init; }

    /// <summary>Name of the bone of the hand that holds the weapon, or null.</summary>
    public string? WeaponHand { get; init; }

    /// <summary>Size of the stone in the throwing hand; 0 for none.</summary>
    public float HandRock { get; init; }

    public DeathKeys Death { get; init; }

    public required Func<RigAnimator.Action, ActionPose> Pose { get; init; }
}
