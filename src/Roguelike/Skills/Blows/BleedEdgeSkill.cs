namespace Roguelike.Skills;

/// <summary>A notched edge: every hit makes its victim bleed.</summary>
public sealed class BleedEdgeSkill : SwordEdgeSkill
{
    protected override void OnInstalled() => BladeFx.AddFlag(Hero, BladeFx.Bleed);

    protected override void OnDestroy() => BladeFx.RemoveFlag(Hero, BladeFx.Bleed);

    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds) =>
        Affliction.Bleed(victim, perSecond, seconds);
}
