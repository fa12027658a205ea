namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Metres from the target around which the thrall stays.</summary>
    public float PreferredRange { get; set; } = 9;

    /// <summary>What the thrall shoots, or null for stones.</summary>
    public Template? ProjectileTemplate { get; set; }

    private Vector3 SlingOrigin => At + Vector3.UnitY * 1.4f + Forward * .4f;

    private void EngageRanged(Vector3 toTarget, float distance)
    {
        if (distance < .55f * PreferredRange)
        {
            Face(-toTarget);
            Step(-toTarget.Unit() * .9f);
            return;
        }
        var reach = 1.5f * PreferredRange;
        if (distance > reach)
        {
            Approach(toTarget, reach, fansOut: false);
            return;
        }
        Face(toTarget);
        if (Clock.Now >= nextAttackTime && Angles.Between(Forward, toTarget) < 20)
        {
            Rest();
            Run(SlingRoutine());
        }
    }

    private IEnumerator<Wait> SlingRoutine()
    {
        IsAttacking = true;
        var windup = WindupSeconds + .15f;
        if (Rig != null) Rig.Strike(RigAnimator.Action.Throw, windup, .2f, SlingOrigin);
        yield return Wait.Seconds(windup);
        if (!IsDead && HasLivingTarget && Self != null)
        {
            if (ProjectileTemplate is null) JuiceKit.PlayEverywhere(SharedSound.LightThrow, At);
            // Metres by which he misses.
            var stray = Chance.InDisc() * .6f;
            UlmarRock.Throw(
                Self, SlingOrigin, Target!.Position + new Vector3(stray.X, 0, stray.Y), AttackDamage,
                .8f / RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current), scale: .35f, radius: 1.2f, ProjectileTemplate);
        }
        else if (Rig != null) Rig.Cancel();
        yield return Wait.Seconds(.2f);
        IsAttacking = false;
    }
}
