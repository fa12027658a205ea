namespace Roguelike.Skills;

/// <summary>Once in a wave, a hero near death is answered by all kinsmen: they are healed, and strike harder for a while.</summary>
public sealed class KunakBondSkill : SkillBehaviour
{
    /// <summary>Share of health up to which the hero counts as near death.</summary>
    private const float BrinkFraction = .3f;

    private bool spentThisWave;

    protected override void Subscribe()
    {
        Events.Wounded += HandleWound;
        Events.WaveCleared += ResetForWave;
    }

    protected override void Unsubscribe()
    {
        Events.Wounded -= HandleWound;
        Events.WaveCleared -= ResetForWave;
    }

    private void ResetForWave() => spentThisWave = false;

    private void HandleWound(float damage)
    {
        // A killing blow is reported as a wound before it is reported as a death.
        if (spentThisWave || Health.CurrentHealth <= 0 || Health.CurrentHealth > BrinkFraction * Health.MaxHealth) return;
        spentThisWave = true;
        Run(RallyKinsmen());
    }

    private IEnumerator<Wait> RallyKinsmen()
    {
        var (boost, answered) = (1.3f + .15f * (Level - 1), 0);
        SkillTargeting.ForEachAlly(ally =>
        {
            KinsmanCare.ReviveFully(ally);
            answered++;
        });
        Announce("KUNAK", new(1, .72f, .3f));
        // Four players set out without kinsmen.
        if (answered > 0) Banner("Your sworn brothers answer!");
        CoopFx.Show(CoopFx.Kind.Glow, At);
        JuiceKit.PlayEverywhere(SharedSound.Horn, At);
        Hero.FeelOwn(hitstop: .14f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        Log.Info($"[Roguelike] kunak bond called, {answered} answered");
        yield return Wait.For(KinsmanCare.Lift(boost, 8));
    }
}
