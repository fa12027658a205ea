namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>
    /// Metres within which a foe can be locked on to, a boss, who comes from far, and a rival, who rises at the other end of a match's arena.
    /// </summary>
    private const float LockOnRange = 22, BossLockRange = 40, RivalLockRange = 60;

    /// <summary>Metres up to which a lock on any other foe holds, and up to which shots and abilities reach a locked rival.</summary>
    private const float LockHoldRange = LockOnRange * 1.3f;

    /// <summary>
    /// Degrees beside the middle of the view at which a foe counts as twice as far away when the player locks on. A bowman looks at the one whom
    /// he wants to shoot.
    /// </summary>
    private const float LockDoublingAngle = 25, BowLockDoublingAngle = 10;

    /// <summary>Multiple of the remaining angle at which the view turns toward a locked foe each second.</summary>
    private const float LockOnTurnSpeed = 6;

    /// <summary>Most degrees by which the stick's direction differs from that of the view while this turns toward a locked foe.</summary>
    private const float MostViewLag = 30;

    /// <summary>Metres to a locked foe below which the view doesn't follow him. A guest may see two bodies overlap for a moment.</summary>
    private const float OverlapDistance = .5f;

    /// <summary>Most degrees a second by which the view goes along with a locked foe while the hero aims.</summary>
    private const float AimFollowSpeed = 90;

    /// <summary>The locked foe in the last frame, and the direction in which he stood.</summary>
    private CombatTargetComponent? followed;

    private float followedYaw;

    /// <summary>Degrees by which the view has yet to turn until it has swung round to him.</summary>
    private float viewLag;

    /// <summary>Direction of the view along the ground, in degrees.</summary>
    public float CameraYaw { get; private set; }

    public float CameraPitch { get; private set; } = 31;

    public CombatTargetComponent? LockedTarget { get; set; }

    /// <summary>Whether the hero's shots and abilities reach the locked foe. A rival can be locked on to from further away.</summary>
    public bool ReachesLocked =>
        LockedTarget != null && Ground.Distance(LockedTarget.Position, At) <= (Hostiles.IsGiant(LockedTarget) ? BossLockRange : LockHoldRange);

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
    /// Turns the view smoothly toward the foe that the hero has locked on to. While he aims the bow, it swings round to a new foe once. After
    /// that his player turns it, and it only goes along with the foe.
    /// </summary>
    public void TurnViewTowardLock()
    {
        var toTarget = LockedTarget != null ? Ground.Flat(LockedTarget.Position - At) : default;
        if (toTarget.Length() < OverlapDistance)
        {
            (followed, viewLag) = (LockedTarget, 0);
            return;
        }
        var yaw = Ground.Yaw(toTarget);
        if (AimDraw < 0 || followed != LockedTarget) viewLag = Angles.Shortest(CameraYaw, yaw);
        else
        {
            // A boss who leaps over the hero doesn't whirl the view around.
            var most = AimFollowSpeed * Clock.Delta;
            CameraYaw += Math.Clamp(Angles.Shortest(followedYaw, yaw), -most, most);
        }
        var turn = viewLag * Math.Clamp(1 - MathF.Exp(-LockOnTurnSpeed * Clock.Delta), 0, 1);
        CameraYaw += turn;
        viewLag -= turn;
        (followed, followedYaw) = (LockedTarget, yaw);
    }

    /// <summary>
    /// Returns the direction relative to which the hero walks: that of the view or, the more he walks forward, that of the locked foe whom the
    /// view follows. If he pressed a little past a foe in his way, he would slide around him, and the view would whirl after them. Sideways he
    /// leaves a near foe instead, which calms the view.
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
            && (!CanLockOnTo(LockedTarget) || Ground.Distance(LockedTarget.Position, At) > FarLockRange(LockedTarget)))
            (LockedTarget, lostMark) = (null, true);
        if (commands.ToggleLockOn)
        {
            LockedTarget = LockedTarget != null ? null : FirstTarget();
            Log.Info(LockedTarget != null ? "[Roguelike] lock-on engaged" : "[Roguelike] lock-on released");
        }
        else if (commands.CycleTarget)
        {
            var next = LockedTarget != null ? NextTarget(LockedTarget) : FirstTarget();
            if (next == null) return;
            LockedTarget = next;
            Log.Info("[Roguelike] lock-on cycled");
        }
    }

    private static bool IsBoss(CombatTargetComponent target) => target.Get<UlmarGiant>() is { IsBoss: true };

    private static float LockRange(CombatTargetComponent foe) =>
        IsBoss(foe) ? BossLockRange : foe.Get<PlayerController>() != null ? RivalLockRange : LockOnRange;

    /// <summary>
    /// Returns the metres up to which a lock holds, and up to which one can be made if nobody nearer stands in the open. Giants can be seen from
    /// as far as bosses.
    /// </summary>
    private static float FarLockRange(CombatTargetComponent foe) =>
        Hostiles.IsGiant(foe) ? BossLockRange : MathF.Max(LockRange(foe), LockHoldRange);

    /// <summary>
    /// Returns the foe to whom a hero without a lock turns: the boss whom the player sees, or else the foe nearest to him and to the middle of
    /// his view. If stones hide all of them, one in the open comes first who is a little farther away. Only if the player sees none, the view
    /// swings round to the nearest one. Returns null if there is none.
    /// </summary>
    private CombatTargetComponent? FirstTarget()
    {
        const float far = 1000, hidden = 2000, boss = -4000;
        CombatTargetComponent? chosen = null;
        var best = float.PositiveInfinity;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            var offset = Ground.Flat(candidate.Position - At);
            var isFar = offset.Length() > LockRange(candidate);
            if (isFar && offset.Length() > FarLockRange(candidate)) continue;
            var aside = MathF.Abs(Angles.Shortest(CameraYaw, Ground.Yaw(offset)));
            var score = offset.Length() * (1 + aside / (Class == HeroClass.Bowman ? BowLockDoublingAngle : LockDoublingAngle))
                + (IsBoss(candidate) ? boss : isFar && !Hostiles.IsGiant(candidate) ? far : 0);
            if (score >= best || !CanLockOnTo(candidate) || !OnScreen(candidate)) continue;
            if (Cover.IsCovered(At, candidate)) score += hidden;
            if (score < best) (chosen, best) = (candidate, score);
        }
        return chosen.OrNull() ?? NearestHostile(skip: null);
    }

    /// <summary>
    /// Returns the next foe whom the player sees to the right of the locked one, or after the last one the leftmost. If he sees no other,
    /// returns the nearest one.
    /// </summary>
    private CombatTargetComponent? NextTarget(CombatTargetComponent current)
    {
        var from = Ground.Yaw(current.Position - At);
        CombatTargetComponent? chosen = null;
        var best = float.PositiveInfinity;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            if (candidate == current || Ground.Distance(candidate.Position, At) > LockRange(candidate)) continue;
            var turn = Angles.Shortest(from, Ground.Yaw(candidate.Position - At));
            if (turn < 0) turn += 360;
            if (turn < best && CanLockOnTo(candidate) && OnScreen(candidate)) (chosen, best) = (candidate, turn);
        }
        return chosen.OrNull() ?? NearestHostile(current);
    }

    private CombatTargetComponent? NearestHostile(CombatTargetComponent? skip)
    {
        Nearest<CombatTargetComponent> nearest = new(At, RivalLockRange);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (candidate != skip && Ground.Distance(candidate.Position, At) <= LockRange(candidate) && CanLockOnTo(candidate))
                nearest.Weigh(candidate, candidate.Position);
        return nearest.Found;
    }

    private bool CanLockOnTo(CombatTargetComponent candidate) =>
        Targetable != null && Hostiles.AreHostile(candidate, Targetable) && !Stealth.Hides(candidate);
}
