namespace Roguelike.Foes;

/// <summary>Throws rocks and rolls millstones.</summary>
public sealed partial class UlmarGiant
{
    /// <summary>Metres of the lane down which a millstone rolls.</summary>
    private const float LaneLength = 26, LaneWidth = 3.4f;

    public Vector3 ThrowOrigin => At + Vector3.UnitY * (1.3f * Transform.LocalScale.Y + 1.6f) + Forward * .8f;

    private IEnumerator<Wait> ThrowRoutine()
    {
        IsAttacking = true;
        var warlord = affix == UlmarAffix.Warlord;
        // Seconds of the wind-up while he doesn't rage.
        var calm = warlord ? .55f : WindupSeconds;
        var (windup, contact) = (ShortenWindup(calm), ShortenContact(ContactSeconds));
        var flight = (warlord ? .62f : 1.05f) / RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current);
        var damage = (warlord ? 1.1f : .9f) * BaseDamage * SmithRage;
        Announce(Windup.Throw, windup);
        Shout();
        if (Rig != null) Rig.Windup(RigAnimator.Action.Throw, windup, ThrowOrigin);
        while (Clock.Now < SwingAt(contact)) yield return Wait.Frame;
        if (IsDead || Self == null || Target == null || !Target.IsAlive)
        {
            EndWindup();
            Log.Info("[UlmarGiant] throw cancelled: no living target at release");
            if (Rig != null) Rig.Cancel();
        }
        else
        {
            ReleaseRig(ContactSeconds, 1.3f * RecoverySeconds);
            var target = Target;
            while (Clock.Now < StrikeAt) yield return Wait.Frame;
            EndWindup();
            yield return Wait.For(WaitForPhase(contact));
            if (target != null) ThrowStone(target, damage, flight);
        }
        yield return Wait.For(Recover(RecoveryFor(calm, windup, ContactSeconds, 1.3f * RecoverySeconds)));
        EndAttack();
    }

    private void ThrowStone(CombatTargetComponent target, float damage, float flight)
    {
        var from = ThrowOrigin;
        var stray = Chance.InDisc() * .8f;
        var aim = target.Position + new Vector3(stray.X, 0, stray.Y);
        JuiceKit.PlayEverywhere(SharedSound.HeavyThrow, from);
        Boulder(aim, damage, flight);
        if (!volleyThrow) return;
        var sideOffset = Vector3.Cross(Vector3.UnitY, aim - from).Unit() * 3.4f;
        // The other two land later, one after the other, for those who have stepped aside.
        Boulder(aim + sideOffset, damage * .78f, flight * 1.15f);
        Boulder(aim - sideOffset, damage * .78f, flight * 1.3f);
        Log.Info("[UlmarGiant] elder volley: 3 boulders");

        void Boulder(Vector3 at, float rockDamage, float seconds)
        {
            var rock = UlmarRock.Throw(Self!, from, at, rockDamage, seconds, scale: .85f, radius: 2.3f);
            if (smith != null) smith.Kindle(rock);
        }
    }

    private IEnumerator<Wait> MillstoneRoutine()
    {
        const float calm = 1.05f, contact = .2f;
        IsAttacking = true;
        var windup = raging ? MinWindupSeconds : calm;
        Announce(Windup.Heave, windup);
        Shout();
        if (Rig != null) Rig.Windup(RigAnimator.Action.Heave, windup);
        var lane = Forward;
        using var warning = JuiceKit.DangerLane(At, lane, LaneLength, LaneWidth, windup);
        Millstone.Heave(Transform, Rig, lane);
        while (Clock.Now < StrikeAt)
        {
            Walk(lane * (-.85f * MoveSpeed));
            yield return Wait.Frame;
        }
        EndWindup();
        ReleaseRig(.06f, RecoverySeconds + .2f);
        JuiceKit.PlayEverywhere(SharedSound.GiantSwing, At + Vector3.UnitY * 2);
        if (!IsDead && Self != null)
        {
            var speed = 11 * RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current);
            Millstone.Roll(Self, At + lane * Millstone.HeldAhead, lane, .9f * BaseDamage, LaneLength, speed);
            Impact(At + lane * 2, 3);
        }
        yield return Wait.For(WaitForPhase(ShortenContact(contact)));
        yield return Wait.For(Recover(RecoveryFor(calm, windup, contact, RecoverySeconds)));
        nextMillstoneAt = Clock.Now + 9 / (raging ? RageFrequency : 1);
        EndAttack();
    }
}
