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

    /// <summary>Whether a kinsman fights along. In a full party, its players have taken the places of the first ones.</summary>
    private static bool HasKinsmen(BoonContext hero) => WaveManager.CountAllies() > 0;

    private static void GrowHealth(BoonContext hero, float extra)
    {
        hero.Health.SetMaxHealth(hero.Health.MaxHealth + extra, preserveHealthRatio: false);
        hero.Hero.HealIfAlive(extra);
    }
}
