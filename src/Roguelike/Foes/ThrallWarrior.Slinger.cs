namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>A slinger: he keeps away and throws stones.</summary>
    public bool Ranged { get; set; }

    public float PreferredRange { get; set; } = 9;

    public Template? ProjectileTemplate { get; set; }

    private void EngageRanged(Vector3 toTarget, float distance)
    {
        if (distance < .55f * PreferredRange)
        {
            FaceTowards(-toTarget);
            Step(-toTarget.Unit() * .9f);
            return;
        }
        FaceTowards(toTarget);
        if (distance > 1.5f * PreferredRange) Step(toTarget.Unit());
        else if (Clock.Now >= nextAttackTime && Angles.Between(Forward, toTarget) < 20)
        {
            nextAttackTime = Clock.Now + AttackCooldown;
            Run(SlingRoutine());
        }
    }

    private IEnumerator<Wait> SlingRoutine()
    {
        attacking = true;
        var windup = WindupSeconds + .15f;
        if (rig != null) rig.Strike(RigAnimator.Action.Throw, windup, .2f, SlingOrigin);
        yield return Wait.Seconds(windup);
        if (!dead && HasLivingTarget && targetable != null)
        {
            if (ProjectileTemplate is null) JuiceKit.PlayThrow(At, light: true);
            var stray = Chance.InDisc() * .6f;
            UlmarRock.Throw(
                targetable, SlingOrigin, currentTarget!.Position + new Vector3(stray.X, 0, stray.Y), AttackDamage,
                .8f / RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current), .35f, 1.2f, ProjectileTemplate);
        }
        else if (rig != null) rig.Cancel();
        yield return Wait.Seconds(.2f);
        attacking = false;
    }
}
