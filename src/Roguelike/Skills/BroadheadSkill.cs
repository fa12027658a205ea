namespace Roguelike.Skills;

/// <summary>Arrows that make wounds bleed.</summary>
public sealed class BroadheadSkill : ArrowTipSkill
{
    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds)
    {
        var fresh = victim.Get<BleedEffect>() == null;
        BleedEffect.Apply(victim, perSecond, seconds);
        return fresh;
    }
}
