namespace Roguelike.Hero;

/// <summary>
/// The camera that follows the hero calmly, at the angle that his player chooses: never through a wall, and never nearer than two
/// metres.
/// </summary>
public sealed partial class ThirdPersonCamera : Component
{
    /// <summary>Metres from the hero at which the camera stands if nothing changes that.</summary>
    public const float UsualDistance = 7;

    /// <summary>Metres in one frame from which the hero counts as moved elsewhere, so that the camera follows at once.</summary>
    private const float JumpDistance = 12;

    /// <summary>
    /// Metres above the hero's heart at which the camera looks, so that he stands in the lower half of the picture and the heads of
    /// foes stay in it.
    /// </summary>
    private const float Headroom = .55f;

    /// <summary>
    /// Share of <see cref="AsideAngle"/> by which the camera also moves around the hero, so that his kinsmen don't stand in the way.
    /// </summary>
    private const float AsideOrbitShare = .6f;

    /// <summary>Angles between which the camera is lowered less and less, since a view from near the ground shows enough sky.</summary>
    private const float NoLoweringPitch = -5, FullLoweringPitch = 15;

    /// <summary>Share of the way from the hero to his locked target at which the camera looks.</summary>
    private const float LockShare = .35f;

    /// <summary>Smoothing times, in seconds, of that and of the camera's angles.</summary>
    private const float LockEase = .15f, TurnEase = .35f;

    /// <summary>Most degrees from the middle of the picture to the hero's chest, so that no target draws the view off him.</summary>
    private const float MostAstray = 18;

    private Vector3 smoothedPivot, followVelocity, lockOffset, lockOffsetVelocity;
    private Eased distance, lowered, aside, below;

    public PlayerController? Target { get; private set; }

    public float Distance { get; set; } = UsualDistance;

    public float LookHeight { get; set; } = 1.5f;

    public float FollowSmoothTime { get; set; } = .12f;

    /// <summary>Degrees by which the camera stands lower than the chosen angle, to show the mountains.</summary>
    public float LoweredAngle { get; set; }

    /// <summary>Degrees by which the camera looks past the hero, so that he stands beside the text in the middle.</summary>
    public float AsideAngle { get; set; }

    /// <summary>Degrees by which the camera looks below the hero, so that he stands above the text at the bottom.</summary>
    public float BelowAngle { get; set; }

    /// <summary>Metres from the hero at which the camera stands if no wall is in its way.</summary>
    public float WantedDistance => distance + upright * UprightFurther;

    private Vector3 Pivot => Target!.Transform.Position + Vector3.UnitY * float.Lerp(LookHeight, BossLookHeight, bossShare);

    /// <summary>
    /// Returns the height above a hero around which his view turns, and the angle from which it looks down, for the angle that his
    /// player has chosen.
    /// </summary>
    public static (float Height, float Pitch) Framing(float pitch)
    {
        var (sin, cos) = MathF.SinCos(Lower(pitch, FightDegrees) * Angles.ToRadians);
        return (Headroom, MathF.Atan2(UsualDistance * sin - Headroom, UsualDistance * cos) * Angles.ToDegrees);
    }

    public void SetTarget(PlayerController? hero)
    {
        Target = hero;
        if (hero != null) SnapBehindTarget();
    }

    /// <summary>Shows a hero who has risen. If the camera already follows him, it keeps its distance and angle, or it would leap.</summary>
    public void ReturnTo(PlayerController? hero)
    {
        if (hero == null || hero != Target) SetTarget(hero);
        else StandBehindTarget();
    }

    public void SnapBehindTarget()
    {
        if (Target == null) return;
        (aside, below, lowered) = (AsideAngle, BelowAngle, LoweredAngle > 0 ? LoweredAngle : FightDegrees);
        (distance, upright, bossShare, bossRoom) = (framesBoss ? BossDistance : Distance, UprightShare, framesBoss ? 1 : 0, 1);
        StandBehindTarget();
    }

    protected override void OnLateUpdate()
    {
        if (Target == null) return;
        upright.Follow(UprightShare, TurnEase, Clock.RealDelta);
        aside.Follow(AsideAngle, TurnEase, Clock.RealDelta);
        below.Follow(BelowAngle, TurnEase, Clock.RealDelta);
        bossRoom = framesBoss ? FindBossRoom() : 1;
        var (wanted, lower) = framesBoss ? (BossDistance, float.Lerp(FightDegrees, BossDegrees, bossRoom))
            : LoweredAngle > 0 ? (Distance, LoweredAngle) : FrameFight();
        lowered.Follow(lower, TurnEase, Clock.RealDelta);
        distance.Follow(wanted, framesBoss || wanted < distance ? BossEase : .3f, Clock.RealDelta);
        bossShare.Follow(framesBoss ? bossRoom : 0, bossRoom < bossShare ? RoomEase : BossEase, Clock.RealDelta);
        var pivot = Pivot;
        if (Vector3.DistanceSquared(pivot, smoothedPivot) > JumpDistance * JumpDistance) JumpTo(pivot);
        // Close to the hero the camera would lose him if it lagged behind.
        var lag = FollowSmoothTime * Smooth.Share(MinDistance, LagFrom, freeDistance);
        smoothedPivot = Smooth.Follow(smoothedPivot, pivot, ref followVelocity, lag, Clock.Delta);
        Transform.Position = FindPosition(smoothedPivot) + Shaking();
        Zoom();
        Aim();
    }

    /// <summary>Returns the chosen angle, lowered by some degrees or by less if it is near the ground already.</summary>
    private static float Lower(float pitch, float degrees) =>
        pitch - degrees * Math.Clamp((pitch - NoLoweringPitch) / (FullLoweringPitch - NoLoweringPitch), 0, 1);

    private void StandBehindTarget()
    {
        JumpTo(Pivot);
        Transform.Position = FindPosition(smoothedPivot);
        Aim(atOnce: true);
    }

    private void JumpTo(Vector3 pivot)
    {
        (smoothedPivot, followVelocity) = (pivot, default);
        freeDistance = 0;
    }

    private void Aim(bool atOnce = false)
    {
        // When a wall has pushed the camera in, it looks less far above the hero, so that he doesn't sink out of the picture.
        var near = MathF.Min(freeDistance / WantedDistance, 1);
        var height = float.Lerp(LookHeight + (Headroom + lookUp) * near, BossLookHeight, bossShare);
        var lookAt = Target!.Transform.Position + Vector3.UnitY * height;
        var ahead = PlayerController.ViewRelative(Target.CameraYaw, Vector2.UnitY);
        var locked = Target.LockedTarget;
        Vector3 toward = default;
        if (locked != null)
        {
            var toTarget = locked.AimPoint.Position - lookAt;
            toward = new Vector3(0, toTarget.Y, Vector3.Dot(toTarget, ahead)) * LockShare;
        }
        // Targets are often far away, so the view moves smoothly when the hero locks on to one or lets it go.
        if (atOnce) (lockOffset, lockOffsetVelocity) = (toward, default);
        else lockOffset = Smooth.Follow(lockOffset, toward, ref lockOffsetVelocity, LockEase, Clock.RealDelta);
        lookAt += ahead * lockOffset.Z + Vector3.UnitY * lockOffset.Y;
        var (look, toHero) = (lookAt - Transform.Position, Target.Transform.Position + LookHeight * Vector3.UnitY - Transform.Position);
        look = Vectors.Swing(look, toHero, 1 - MostAstray / Angles.Between(look, toHero));
        Transform.Rotation = Rotations.About(Vector3.UnitY, -aside) * Rotations.Look(look)
            * Rotations.About(Vector3.UnitX, below);
    }
}
