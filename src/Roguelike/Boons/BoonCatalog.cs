namespace Roguelike.Boons;

/// <summary>
/// All boons. Their order is fixed, since a run's seed chooses among them. Numbers that are written out in their texts repeat those of the
/// code, so both must change together.
/// </summary>
public static partial class BoonCatalog
{
    private static BoonDefinition[]? all;

    public static IReadOnlyList<BoonDefinition> All => all ??= [.. Gifts, .. Unlocks, .. Ways, .. Oaths, .. Classes];

    public static BoonDefinition? ById(string? id) => All.FirstOrDefault(boon => boon.Id == id);

    private static void GrowHealth(BoonContext hero, float extra)
    {
        hero.Health.SetMaxHealth(hero.Health.MaxHealth + extra, preserveHealthRatio: false);
        hero.Hero.HealIfAlive(extra);
    }
}
