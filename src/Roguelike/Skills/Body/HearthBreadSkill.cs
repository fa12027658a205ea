namespace Roguelike.Skills;

/// <summary>Heals the hero whenever the party has travelled to another arena.</summary>
public sealed class HearthBreadSkill : SkillBehaviour
{
    protected override void Subscribe() => Events.GateTraveled += HealHero;

    protected override void Unsubscribe() => Events.GateTraveled -= HealHero;

    private void HealHero()
    {
        if (Health.IsDead || Stats.SkipsWaveHealing) return;
        Health.Heal(Health.MaxHealth * (.35f + .15f * (Level - 1)) * PvpMatch.HealScale);
        Announce("BREAD ON THE ROAD", new(1, .85f, .55f));
        Log.Info("[Roguelike] hearth bread healed");
    }
}
