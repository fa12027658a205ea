namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Seconds before a blow at which the raised weapon starts to come down.</summary>
    internal const float Whip = .1f;

    /// <summary>Factor that makes wind-ups long enough to be seen.</summary>
    private const float WindupPace = 1.15f;

    /// <summary>Seconds after a blow in which the thrall does nothing else.</summary>
    private const float Recovery = .3f;

    /// <summary>Metres from the target's body from which he needn't step closer.</summary>
    private const float Reach = 1.5f;

    /// <summary>Speed of the step that goes with a blow, as a multiple of the thrall's own.</summary>
    private const float BlowStep = 1.6f;

    private bool swingCommitted, buffedCutLogged;

    public override float TelegraphRange => Windup == Windup.Throw && ability != null ? ability.ThrowReach : AttackRange;

    /// <summary>Whether the thrall is winding up a blow that is meant for this body.</summary>
    public bool Threatens(CombatTargetComponent? body) => IsWindingUp && ReferenceEquals(Target, body);

    private IEnumerator<Wait> AttackRoutine()
    {
        var oldFeel = MeleeStrike.OldAttackFeel;
        float recovery = oldFeel ? .25f : Recovery, whip = oldFeel ? 0 : Whip;
        IsAttacking = true;
        swingCommitted = false;
        BeginWindup(Windup.Strike, (ability != null ? ability.WindupFactor : 1) * WindupSeconds * (oldFeel ? 1 : WindupPace));
        Log.Info(LogMarkers.WindupStarted);
        if (Rig != null) Rig.Windup(RigAnimator.Action.Lunge, (float)(StrikeAt - whip - Clock.Now));
        while (Clock.Now < StrikeAt - whip) yield return Wait.Frame;
        float? stepped = null;
        if (!oldFeel)
        {
            swingCommitted = true;
            if (Rig != null) Rig.Release((float)(StrikeAt - Clock.Now), recovery);
            var step = Target != null
                ? MeleeStrike.StepIn(
                    OffsetTo(Target.Position).Length(), MeleeStrike.BodyRadius(Target), Reach, .6f)
                : 0;
            yield return Wait.For(MeleeStrike.Advance(Walker, Forward * step, (float)(StrikeAt - Clock.Now)));
            stepped = step;
        }
        IsWindingUp = swingCommitted = false;
        Log.Info(LogMarkers.WindupCompleted);
        if (!IsDead && HasLivingTarget) LandCut(recovery, stepped: stepped);
        else if (Rig != null) Rig.Cancel();
        yield return Wait.Seconds(recovery);
        IsAttacking = false;
    }

    /// <summary>Cuts at all that stands ahead, and returns the health that it cost them.</summary>
    /// <param name="scale">Factor for the thrall's damage.</param>
    /// <param name="stepped">Metres that he has stepped forward for the blow, or null if he strikes on the spot.</param>
    internal float LandCut(float recovery, float scale = 1, float? stepped = null)
    {
        if (stepped is null && Rig != null) Rig.Release(0, recovery);
        JuiceKit.PlayEverywhere(SharedSound.ThrallSwing, At);
        // In both cases the cut begins about one frame's step ahead of where he stood before the blow.
        Vector3 origin;
        if (stepped is { } metres) origin = At + Forward * (BlowStep * MoveSpeed * Clock.Delta - metres);
        else
        {
            Step(Forward * BlowStep);
            origin = At;
        }
        var factor = ability != null ? ability.DamageFactor : 1;
        var damage = AttackDamage * factor * scale;
        if (factor > 1 && !buffedCutLogged) Log.Info($"[Roguelike] chain-bound buffed cut: {damage:F1} (base {AttackDamage:F1})");
        buffedCutLogged |= factor > 1;
        var dealt = MeleeStrike.ArcDamage(
            Self, origin, Forward, AttackRange + .4f, 100, new(damage), perVictimScale: Kind == FoeKind.Pyromaniac ? NoteStruck : null);
        IgniteStruck();
        return dealt;
    }
}
