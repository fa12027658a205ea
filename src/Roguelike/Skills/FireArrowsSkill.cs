namespace Roguelike.Skills;

/// <summary>Sets the hero's arrows alight.</summary>
public sealed class FireArrowsSkill : ArrowTipSkill
{
    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds)
    {
        var fire = victim.Get<Burning>();
        var fresh = fire == null || !fire.IsBurning;
        Burning.Ignite(victim, perSecond, seconds);
        return fresh;
    }
}
