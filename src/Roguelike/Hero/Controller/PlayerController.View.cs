namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Metres within which a foe can be locked on to.</summary>
    private const float LockOnRange = 22;

    /// <summary>Metres up to which a lock holds. A boss can be locked on to from there.</summary>
    private const float LockHoldRange = LockOnRange * 1.3f;

    /// <summary>Multiple of the remaining angle at which the view turns toward a locked foe each second.</summary>
    private const float LockOnTurnSpeed = 6;

    /// <summary>Most degrees a second by which the view goes along with a locked foe while the hero aims.</summary>
    private const float AimFollowSpeed = 90;

    /// <summary>The locked foe in the last frame, and the direction in which he stood.</summary>
    private CombatTargetComponent? followed;

    private float followedYaw;

    /// <summary>Direction of the view along the ground, in degrees.</summary>
    public float CameraYaw { get; private set; }

    public float CameraPitch { get; private set; } = 31;

    public CombatTargetComponent? LockedTarget { get; set; }

    /// <summary>Returns the direction along the ground for a movement relative to the view. It is never longer than 1.</summary>
    public static Vector3 ViewRelative(float viewYaw, Vector2 intent) =>
        Vector3.Transform(new Vector3(intent.X, 0, intent.Y).ClampLength(1), Rotations.About(Vector3.UnitY, viewYaw));

    public void ApplyLookDelta(float yawDelta, float pitchDelta)
    {
        CameraYaw += yawDelta;
        CameraPitch = Math.Clamp(CameraPitch + pitchDelta, -5, 62);
    }

    /// <summary>Turns the view, also on the machine of this hero's own player.</summary>
    public void SetCameraFacing(float yaw)
    {
        CameraYaw = yaw;
        RemotePlayer.OrNull()?.TargetSetCameraFacing(yaw);
    }

    /// <summary>
    /// Turns the view smoothly toward the foe that the hero has locked on to. While he aims the bow, his player turns it, and it only
    /// goes along with the foe.
    /// </summary>
    public void TurnViewTowardLock()
    {
        var toTarget = LockedTarget != null ? Ground.Flat(LockedTarget.Position - At) : default;
        if (toTarget.LengthSquared() < .01f)
        {
            followed = null;
            return;
        }
        var yaw = Ground.Yaw(toTarget);
        if (AimDraw < 0)
            CameraYaw += Angles.Shortest(CameraYaw, yaw) * Math.Clamp(1 - MathF.Exp(-LockOnTurnSpeed * Clock.Delta), 0, 1);
        else if (followed == LockedTarget)
        {
            // A boss who leaps over the hero doesn't whirl the view around.
            var most = AimFollowSpeed * Clock.Delta;
            CameraYaw += Math.Clamp(Angles.Shortest(followedYaw, yaw), -most, most);
        }
        (followed, followedYaw) = (LockedTarget, yaw);
    }

    /// <summary>Whether a foe can be seen by this hero's player.</summary>
    public bool OnScreen(CombatTargetComponent candidate)
    {
        var point = candidate.AimPoint.Position;
        if (ViewOwnedRemotely)
        {
            var (height, pitch) = ThirdPersonCamera.Framing(CameraPitch);
            return BowShot.OnScreen(BowShot.OwnerViewport(At + Vector3.UnitY * height, CameraYaw, pitch, point), BowShot.ScreenInset);
        }
        var camera = Camera.Main;
        return camera == null || BowShot.OnScreen(camera.WorldToViewport(point), BowShot.ScreenInset);
    }

    private void UpdateLockOn(in PlayerCommands commands)
    {
        if (LockedTarget != null
            && (!CanLockOnTo(LockedTarget) || Ground.Distance(LockedTarget.Position, At) > LockHoldRange))
            LockedTarget = null;
        if (commands.ToggleLockOn)
        {
            LockedTarget = LockedTarget != null ? null : FirstTarget();
            Log.Info(LockedTarget != null ? "[Roguelike] lock-on engaged" : "[Roguelike] lock-on released");
        }
        else if (commands.CycleTarget)
        {
            var next = LockedTarget != null ? NearestHostile(LockedTarget) : FirstTarget();
            if (next == null) return;
            LockedTarget = next;
            Log.Info("[Roguelike] lock-on cycled");
        }
    }

    /// <summary>Returns the foe to whom a hero without a lock turns, or null if there is none.</summary>
    private CombatTargetComponent? FirstTarget() => BossInView().OrNull() ?? NearestHostile(skip: null);

    /// <summary>Returns the boss whom the player sees, or null. Lesser foes around him are often nearer.</summary>
    private CombatTargetComponent? BossInView()
    {
        Nearest<CombatTargetComponent> nearest = new(At, LockHoldRange);
        foreach (var giant in SceneQuery.All<UlmarGiant>())
            if (giant != null && giant.IsBoss && giant.Self != null && CanLockOnTo(giant.Self) && OnScreen(giant.Self))
                nearest.Weigh(giant.Self, giant.Self.Position);
        return nearest.Found;
    }

    private CombatTargetComponent? NearestHostile(CombatTargetComponent? skip)
    {
        Nearest<CombatTargetComponent> nearest = new(At, LockOnRange);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (candidate != skip && CanLockOnTo(candidate)) nearest.Weigh(candidate, candidate.Position);
        return nearest.Found;
    }

    private bool CanLockOnTo(CombatTargetComponent candidate) =>
        Targetable != null && Hostiles.AreHostile(candidate, Targetable) && !Stealth.Hides(candidate);
}
