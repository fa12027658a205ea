namespace Roguelike.Skills;

/// <summary>Sets the hero's arrows alight.</summary>
public sealed class FireArrowsSkill : ArrowTipSkill
{
    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds) =>
        Affliction.Burn(victim, perSecond, seconds);
}
