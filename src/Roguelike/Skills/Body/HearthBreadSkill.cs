namespace Roguelike.Skills;

/// <summary>Heals the hero whenever the party has travelled to another arena.</summary>
public sealed class HearthBreadSkill : SkillBehaviour
{
    /// <summary>Returns the share of the greatest health that the hero gets back.</summary>
    public static float ShareAt(int level) => .35f + .15f * (level - 1);

    protected override void Subscribe() => Events.GateTraveled += HealHero;

    protected override void Unsubscribe() => Events.GateTraveled -= HealHero;

    private void HealHero()
    {
        if (Health.IsDead || Stats.SkipsWaveHealing) return;
        Health.Heal(Health.MaxHealth * ShareAt(Level) * PvpMatch.HealScale);
        Announce("BREAD ON THE ROAD", new(1, .85f, .55f));
        Log.Info("[Roguelike] hearth bread healed");
    }
}
