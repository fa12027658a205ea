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

    /// <summary>Metres that stay free around the camera.</summary>
    private const float ProbeRadius = .35f;

    /// <summary>Metres between the camera and a wall.</summary>
    private const float WallGap = .25f;

    /// <summary>Metres to the hero that the camera always keeps.</summary>
    private const float MinDistance = 2;

    /// <summary>Metres from the hero at which the camera stands for a great boss, and above him at which it looks.</summary>
    private const float BossDistance = 11, BossLookHeight = 2.6f;

    /// <summary>Degrees by which it then stands lower than the chosen angle.</summary>
    private const float BossLowered = 17;

    /// <summary>Smoothing times, in seconds, of the change to this view, and back while a wall pushes the camera in.</summary>
    private const float BossEase = .5f, RoomEase = .15f;

    /// <summary>Seconds for which the view stays wide after a great boss has died, since his fall is worth seeing.</summary>
    private const float BossLingerSeconds = 5.5f;

    /// <summary>
    /// Metres above the hero's heart at which the camera looks, so that he stands in the lower half of the picture and the heads of
    /// foes stay in it.
    /// </summary>
    private const float Headroom = .55f;

    /// <summary>Degrees by which the camera stands lower than the chosen angle, in a fight and where all is calm.</summary>
    private const float FightDegrees = 9, CalmDegrees = 13;

    /// <summary>
    /// Share of <see cref="AsideAngle"/> by which the camera also moves around the hero, so that his kinsmen don't stand in the way.
    /// </summary>
    private const float AsideOrbitShare = .6f;

    /// <summary>Angles between which the camera is lowered less and less, since a view from near the ground shows enough sky.</summary>
    private const float NoLoweringPitch = -5, FullLoweringPitch = 15;

    /// <summary>Shares of the field of view by which the camera zooms in as the hero aims: at first, and at full draw.</summary>
    private const float AimZoomStart = .03f, AimZoomFull = .11f;

    /// <summary>Share of the way from the hero to his locked target at which the camera looks.</summary>
    private const float LockShare = .35f;

    /// <summary>Smoothing time of that, in seconds.</summary>
    private const float LockEase = .15f;

    /// <summary>Smoothing times for moving back when a wall is gone, and for its push on an upright phone.</summary>
    private const float MoveBackSeconds = .15f, WallPushSeconds = .07f;

    /// <summary>Seconds for which a stone may stand in front of the hero, thinly drawn, before it pushes the camera in.</summary>
    private const float StonePatience = 1;

    /// <summary>Smoothing time of that push.</summary>
    private const float StonePushSeconds = .2f;

    /// <summary><see cref="Clearing"/> between the walls of a gorge, which stand beside the hero all the way and hide no fight.</summary>
    private const float GorgeClearing = .55f;

    /// <summary>Smoothing time of that, in seconds.</summary>
    private const float ClearingEase = .2f;

    /// <summary>Metres of free way to the camera below which it lags behind the hero less and less, since he would leave the picture.</summary>
    private const float LagFrom = 4.5f;

    // What stands between the hero and the camera.
    private readonly Hit[] occluders = new Hit[24];
    private Camera? view;
    private Vector3 smoothedPivot, followVelocity, lockOffset, lockOffsetVelocity;
    private float
        shakeIntensity, baseFov = -1, fovPunch, fovPunchVelocity, aimZoom, aimZoomVelocity, freeDistance, freeDistanceVelocity, behindStoneSeconds;
    private double shakeUntil;
    private Tremor tremor;

    // How far a wall has pushed the camera in, from 0 to 1.
    private float pushedIn;
    private float clearingVelocity;

    // The usual distance and height, kept while the camera frames a great boss.
    private (float Distance, float LookHeight)? framingBefore;
    private float aside, asideVelocity, below, belowVelocity, lowered, loweredVelocity, currentDistance = -1, currentDistanceVelocity;

    // How far the view has changed to that of a great boss, from 0 to 1.
    private float bossShare, bossShareVelocity;
    private double framesBossUntil;

    // How much of its distance walls leave to the camera where it shows a great boss, from 0 to 1, smoothed.
    private float room = 1, roomVelocity;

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

    /// <summary>Width of the way to the hero that is kept free of walls, in relation to the usual one.</summary>
    public float Clearing { get; private set; } = 1;

    private bool FramesBoss => Clock.Now < framesBossUntil;

    /// <summary>Height around which the view turns when there is no great boss.</summary>
    private float PivotHeight => FramesBoss && framingBefore is { } usual ? usual.LookHeight : LookHeight;

    private Vector3 Pivot => Target!.Transform.Position + Vector3.UnitY * float.Lerp(PivotHeight, BossLookHeight, bossShare * room);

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

    public void SnapBehindTarget()
    {
        if (Target == null) return;
        followVelocity = lockOffsetVelocity = default;
        (aside, asideVelocity, below, belowVelocity) = (AsideAngle, 0, BelowAngle, 0);
        lowered = LoweredAngle > 0 ? LoweredAngle : FightDegrees;
        currentDistance = Distance;
        bossShare = FramesBoss ? 1 : 0;
        (room, roomVelocity) = (1, 0);
        loweredVelocity = currentDistanceVelocity = bossShareVelocity = 0;
        smoothedPivot = Pivot;
        freeDistance = 0;
        Transform.Position = FindPosition(smoothedPivot);
        Aim(atOnce: true);
    }

    /// <summary>Calls <see cref="SetBossFraming"/> on the scene's camera, if there is one.</summary>
    public static void FrameBoss(bool on)
    {
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null) camera.SetBossFraming(on);
    }

    /// <summary>Moves back and looks up, to show a great boss who would fill the view.</summary>
    public void SetBossFraming(bool on)
    {
        if (on) framesBossUntil = float.PositiveInfinity;
        else if (double.IsPositiveInfinity(framesBossUntil)) framesBossUntil = Clock.Now + BossLingerSeconds;
        framingBefore ??= (Distance, LookHeight);
        (Distance, LookHeight) = on ? (BossDistance, BossLookHeight) : framingBefore.Value;
    }

    public void Shake(float intensity, float duration)
    {
        shakeIntensity = MathF.Max(shakeIntensity, intensity);
        shakeUntil = Math.Max(shakeUntil, Clock.RealNow + duration);
    }

    public void PunchFov(float degrees) => fovPunch = MathF.Max(fovPunch, degrees);

    protected override void OnLateUpdate()
    {
        if (Target == null) return;
        bossShare = Smooth.Follow(bossShare, FramesBoss ? 1 : 0, ref bossShareVelocity, BossEase, Clock.RealDelta);
        var pivot = Pivot;
        upright = Smooth.Follow(upright, UprightShare, ref uprightVelocity, .35f, Clock.RealDelta);
        var (further, lower) =
            FramesBoss ? (0, float.Lerp(FightDegrees, BossLowered, room)) : LoweredAngle > 0 ? (0, LoweredAngle) : Frame();
        lowered = Smooth.Follow(lowered, lower, ref loweredVelocity, .35f, Clock.RealDelta);
        aside = Smooth.Follow(aside, AsideAngle, ref asideVelocity, .35f, Clock.RealDelta);
        below = Smooth.Follow(below, BelowAngle, ref belowVelocity, .35f, Clock.RealDelta);
        var wanted = FramesBoss ? BossDistance : Distance + further;
        currentDistance = Smooth.Follow(
            currentDistance, wanted, ref currentDistanceVelocity, FramesBoss || wanted < currentDistance ? BossEase : .3f, Clock.RealDelta);
        if (Vector3.DistanceSquared(pivot, smoothedPivot) > JumpDistance * JumpDistance)
        {
            smoothedPivot = pivot;
            followVelocity = default;
            freeDistance = 0;
        }
        else smoothedPivot = Smooth.Follow(smoothedPivot, pivot, ref followVelocity, FollowSmoothTime, Clock.Delta);
        var place = FindPosition(Vector3.Lerp(smoothedPivot, pivot, pushedIn));
        if (Clock.RealNow < shakeUntil)
        {
            var sway = tremor.After(Clock.RealDelta) * (Math.Clamp((float)(shakeUntil - Clock.RealNow) / .3f, 0, 1) * shakeIntensity);
            place += new Vector3(sway, 0);
        }
        else (shakeIntensity, tremor) = (0, default);
        Transform.Position = place;
        Clearing = Smooth.Follow(
            Clearing, ArenaPassage.IsInAny(Target.Transform.Position) ? GorgeClearing : 1, ref clearingVelocity, ClearingEase, Clock.Delta);
        Zoom();
        Aim();
    }

    /// <summary>Returns the chosen angle, lowered by some degrees or by less if it is near the ground already.</summary>
    private static float Lower(float pitch, float degrees) =>
        pitch - degrees * Math.Clamp((pitch - NoLoweringPitch) / (FullLoweringPitch - NoLoweringPitch), 0, 1);

    /// <summary>Returns where the camera stands behind the pivot, in front of any wall.</summary>
    private Vector3 FindPosition(Vector3 pivot)
    {
        var wantedDistance = currentDistance + upright * UprightFurther;
        if (bossShare > 0) MeasureRoom(wantedDistance);
        var direction = FindDirection(lowered);
        var (walls, stones) = FindObstacles(pivot, direction, wantedDistance);
        pushedIn = Math.Clamp((LagFrom - walls) / (LagFrom - MinDistance), 0, 1);
        behindStoneSeconds = stones < wantedDistance ? behindStoneSeconds + Clock.Delta : 0;
        var clear = behindStoneSeconds > StonePatience ? MathF.Min(walls, stones) : walls;
        var free = MathF.Min(MathF.Max(clear - WallGap, MinDistance), wantedDistance);
        // A wall in the way pushes the camera in at once, or in a glide on an upright phone, where it stands further back. When the
        // wall is gone, the camera moves back calmly.
        var pushed = free < freeDistance && free < wantedDistance;
        if (freeDistance == 0 || pushed && walls <= clear && UprightShare == 0) (freeDistance, freeDistanceVelocity) = (free, 0);
        else freeDistance = Smooth.Follow(
            freeDistance, free, ref freeDistanceVelocity,
            !pushed ? MoveBackSeconds : walls <= clear ? WallPushSeconds : StonePushSeconds, Clock.Delta);
        return pivot + direction * freeDistance;
    }

    /// <summary>Returns the direction from the pivot to the camera if that stands some degrees lower than the chosen angle.</summary>
    private Vector3 FindDirection(float degreesLower)
    {
        var turn = Rotations.Euler(
            Lower(Target!.CameraPitch, degreesLower - upright * UprightSteeperDegrees) + riseDegrees,
            Target.CameraYaw + sideDegrees + aside * AsideOrbitShare, 0);
        return Vector3.Transform(-Vector3.UnitZ, turn);
    }

    /// <summary>
    /// Measures how much room there is where the camera shows a great boss, even while it stands elsewhere: otherwise a lintel would push
    /// it to where all is free, let it return, and so on.
    /// </summary>
    private void MeasureRoom(float distance)
    {
        var pivot = Target!.Transform.Position + Vector3.UnitY * BossLookHeight;
        var (walls, stones) = FindObstacles(pivot, FindDirection(BossLowered), distance);
        var clear = behindStoneSeconds > StonePatience ? MathF.Min(walls, stones) : walls;
        var share = clear < distance ? MathF.Max(clear - WallGap, MinDistance) / distance : 1;
        room = Smooth.Follow(room, share, ref roomVelocity, RoomEase, Clock.RealDelta);
    }

    /// <summary>Returns the metres from a pivot to the nearest wall and to the nearest stone; infinity if there is none.</summary>
    private (float Walls, float Stones) FindObstacles(Vector3 pivot, Vector3 direction, float distance)
    {
        var (walls, stones) = (float.PositiveInfinity, float.PositiveInfinity);
        var count = Cast.Sphere(pivot, ProbeRadius, direction, distance + WallGap, occluders, triggers: false);
        foreach (var hit in occluders.AsSpan(0, count))
            if (!Blocks(hit.Collider)) continue;
            else if (hit.Collider is CapsuleCollider) stones = MathF.Min(stones, hit.Distance);
            else walls = MathF.Min(walls, hit.Distance);
        return (walls, stones);
    }

    // Fighters, slender trunks and whatever flies past don't push the camera in.
    private static bool Blocks(Collider collider)
    {
        if (collider is CapsuleCollider trunk)
        {
            var scale = trunk.Transform.Scale;
            if (trunk.Radius * MathF.Max(scale.X, scale.Z) < 1) return false;
        }
        return collider.Owner.Get<RigidBody>() == null && collider.Owner.GetInParents<CombatTargetComponent>() == null;
    }

    private void Zoom()
    {
        if (view == null) view = Get<Camera>();
        if (view == null) return;
        if (baseFov < 0) baseFov = view.FieldOfView;
        fovPunch = Smooth.Follow(fovPunch, 0, ref fovPunchVelocity, .18f, Clock.RealDelta);
        var draw = Target!.AimDraw;
        var wanted = draw < 0 ? 0 : AimZoomStart + (AimZoomFull - AimZoomStart) * Smooth.Ease(draw);
        aimZoom = Smooth.Follow(aimZoom, wanted, ref aimZoomVelocity, wanted > aimZoom ? .25f : .07f, Clock.RealDelta);
        view.FieldOfView = fovPunch + (baseFov + upright * UprightWiderDegrees) * (1 - aimZoom);
    }

    private void Aim(bool atOnce = false)
    {
        // When a wall has pushed the camera in, it looks less far above the hero, so that he doesn't sink out of the picture.
        var near = MathF.Min(freeDistance / (currentDistance + upright * UprightFurther), 1);
        var height = float.Lerp(PivotHeight + (Headroom + lookUp) * near, BossLookHeight, bossShare * room);
        var lookAt = Target!.Transform.Position + Vector3.UnitY * height;
        var ahead = PlayerController.ViewRelative(Target.CameraYaw, Vector2.UnitY);
        var locked = Target.LockedTarget;
        Vector3 toward = default;
        if (locked != null)
        {
            var toTarget = locked.AimPoint.Position - lookAt;
            // The target would draw the view off a hero whom a wall keeps near the camera.
            var share = LockShare * MathF.Min(near, float.Lerp(1, room, bossShare));
            toward = new Vector3(0, toTarget.Y, Vector3.Dot(toTarget, ahead)) * share;
        }
        // Targets are often far away, so the view moves smoothly when the hero locks on to one or lets it go.
        lockOffset = atOnce ? toward : Smooth.Follow(lockOffset, toward, ref lockOffsetVelocity, LockEase, Clock.RealDelta);
        lookAt += ahead * lockOffset.Z + Vector3.UnitY * lockOffset.Y;
        Transform.Rotation = Rotations.About(Vector3.UnitY, -aside) * Rotations.Look(lookAt - Transform.Position)
            * Rotations.About(Vector3.UnitX, below);
    }
}
