namespace Roguelike.Skills;

/// <summary>A burning edge: every hit sets alight.</summary>
public sealed class BurningBladeSkill : SwordEdgeSkill
{
    private const float BellowsPerStack = .4f;

    /// <summary>How much hotter the hero's fires are.</summary>
    public static float Heat(PlayerController hero) => 1 + BellowsPerStack * BoonInventory.For(hero.Owner).StacksOf("bellows");

    protected override void OnInstalled() => BladeFx.Add(Hero, BladeFx.Fire);

    protected override void OnDestroy() => BladeFx.Remove(Hero, BladeFx.Fire);

    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds) =>
        Affliction.Burn(victim, Heat(Hero) * perSecond, seconds);
}
