namespace Roguelike.Skills;

/// <summary>Arrows that make wounds bleed.</summary>
public sealed class BroadheadSkill : ArrowTipSkill
{
    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds) =>
        Affliction.Bleed(victim, perSecond, seconds);
}
