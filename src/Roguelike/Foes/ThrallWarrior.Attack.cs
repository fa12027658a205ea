namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private const float Pace = 1.15f, Whip = .1f, Recovery = .3f, Reach = 1.5f;

    private float windupUntil, windupPushedBy;
    private bool swingCommitted;

    public bool IsWindingUp { get; private set; }

    public float StrikeAt { get; private set; }

    public byte WindupKind => hurling ? (byte)1 : (byte)0;

    public float TelegraphRange => hurling ? hookLength : AttackRange;

    /// <summary>He winds up a blow that is meant for this body.</summary>
    public bool Threatens(CombatTargetComponent? body) => IsWindingUp && ReferenceEquals(currentTarget, body);

    private bool HasLivingTarget => currentTarget != null && currentTarget.IsAlive;

    private IEnumerator<Wait> AttackRoutine()
    {
        var old = MeleeStrike.OldAttackFeel;
        float recovery = old ? .25f : Recovery, whip = old ? 0 : Whip;
        attacking = IsWindingUp = true;
        swingCommitted = false;
        windupPushedBy = 0;
        windupUntil = StrikeAt = Clock.Now + ChainPaceScale * WindupSeconds * (old ? 1 : Pace);
        Log.Info("[Roguelike] enemy windup start");
        if (rig != null) rig.Windup(RigAnimator.Action.Lunge, windupUntil - whip - Clock.Now);
        while (Clock.Now < windupUntil - whip) yield return Wait.Frame;
        var stepped = -1f;
        if (!old)
        {
            swingCommitted = true;
            if (rig != null) rig.Release(windupUntil - Clock.Now, recovery);
            stepped = currentTarget != null
                ? MeleeStrike.StepIn(
                    ((currentTarget.Position - At) with { Y = 0 }).Length(), MeleeStrike.BodyRadius(currentTarget), Reach, .6f)
                : 0;
            yield return Wait.For(MeleeStrike.Advance(body, Forward * stepped, windupUntil - Clock.Now));
        }
        IsWindingUp = swingCommitted = false;
        Log.Info("[Roguelike] enemy windup completed");
        if (!dead && HasLivingTarget) LandCut(stepped, recovery, 1);
        else if (rig != null) rig.Cancel();
        yield return Wait.Seconds(recovery);
        attacking = false;
    }

    /// <param name="stepped">How far he came forward for it, or less than 0 when he strikes on the spot.</param>
    private float LandCut(float stepped, float recovery, float scale)
    {
        if (stepped < 0 && rig != null) rig.Release(0, recovery);
        JuiceKit.PlayEnemySwing(At);
        Vector3 origin;
        if (stepped < 0)
        {
            Step(Forward * 1.6f);
            origin = At;
        }
        else origin = At + Forward * (1.6f * MoveSpeed * Clock.Delta - stepped);
        var damage = AttackDamage * ChainDamageScale * scale;
        LogBuffedCut(damage);
        var dealt = MeleeStrike.ArcDamage(
            targetable, origin, Forward, AttackRange + .4f, 100, damage, perVictimScale: pyromaniac ? NoteStruck : null);
        IgniteStruck();
        return dealt;
    }
}
