namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Metres within which a foe can be locked on to.</summary>
    private const float LockOnRange = 22;

    /// <summary>Multiple of the remaining angle at which the view turns toward a locked foe each second.</summary>
    private const float LockOnTurnSpeed = 6;

    /// <summary>Most degrees by which the stick's direction differs from that of the view while this turns toward a locked foe.</summary>
    private const float MostViewLag = 30;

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

    /// <summary>Turns the view smoothly toward the foe that the hero has locked on to.</summary>
    public void TurnViewTowardLock()
    {
        if (LockedTarget == null || AimDraw >= 0) return;
        var toTarget = Ground.Flat(LockedTarget.Position - At);
        if (toTarget.LengthSquared() < .01f) return;
        CameraYaw += Angles.Shortest(CameraYaw, Ground.Yaw(toTarget)) * Math.Clamp(1 - MathF.Exp(-LockOnTurnSpeed * Clock.Delta), 0, 1);
    }

    /// <summary>
    /// Returns the direction relative to which the hero walks: that of the view or, the more he walks forward, that of the locked foe whom the
    /// view follows. If he pressed a little past a foe in his way, he would slide around him, and the view would whirl after them.
    /// </summary>
    private float WalkingYaw(Vector2 move)
    {
        if (LockedTarget == null || AimDraw >= 0 || move.Y <= 0) return CameraYaw;
        var behind = Angles.Shortest(CameraYaw, Ground.Yaw(LockedTarget.Position - At));
        return CameraYaw + Math.Clamp(behind, -MostViewLag, MostViewLag) * move.Y / MathF.Max(move.Length(), 1);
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
            && (!CanLockOnTo(LockedTarget) || Ground.Distance(LockedTarget.Position, At) > LockOnRange * 1.3f))
            LockedTarget = null;
        if (commands.ToggleLockOn)
        {
            LockedTarget = LockedTarget != null ? null : NearestHostile(skip: null);
            Log.Info(LockedTarget != null ? "[Roguelike] lock-on engaged" : "[Roguelike] lock-on released");
        }
        else if (commands.CycleTarget)
        {
            var next = NearestHostile(LockedTarget);
            if (next == null) return;
            LockedTarget = next;
            Log.Info("[Roguelike] lock-on cycled");
        }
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
