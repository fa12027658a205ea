namespace Roguelike.Skills;

/// <summary>A burning edge: every hit sets its victim on fire.</summary>
public sealed class BurningBladeSkill : SwordEdgeSkill
{
    /// <summary>Returns the factor by which the hero's fires are hotter.</summary>
    public static float Heat(PlayerController hero) => 1 + BellowsBonus(BoonInventory.For(hero.Owner).StacksOf("bellows"));

    /// <summary>Returns the share by which copies of the boon Bellows make fires hotter.</summary>
    public static float BellowsBonus(int copies) => .4f * copies;

    protected override void OnInstalled() => BladeFx.AddFlag(Hero, BladeFx.Fire);

    protected override void OnDestroy() => BladeFx.RemoveFlag(Hero, BladeFx.Fire);

    protected override bool Afflict(CombatTargetComponent victim, float perSecond, float seconds) =>
        Affliction.Burn(victim, Heat(Hero) * perSecond, seconds);
}
