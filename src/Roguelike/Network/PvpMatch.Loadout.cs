namespace Roguelike.Network;

/// <summary>The boons that fighters bring along: as many of each rarity as the budget allows.</summary>
public sealed partial class PvpMatch
{
    /// <summary>The boons that this player has chosen for his class, and how many of each.</summary>
    public static Dictionary<string, int> Picks { get; } = [];

    public static string PicksKey(HeroClass heroClass) => $"Roguelike.PvpPicks.{heroClass}";

    public static void LoadPicks(HeroClass heroClass)
    {
        Picks.Clear();
        foreach (var (id, count) in BossTrial.Parse(Preferences.GetString(PicksKey(heroClass)))) Picks[id] = count;
    }

    public static void SavePicks(HeroClass heroClass)
    {
        Preferences.SetString(PicksKey(heroClass), BossTrial.Describe(Picks));
        Preferences.Save();
    }

    /// <summary>Returns the boons that a choice comes to, without those that help a whole party.</summary>
    public static List<BoonDefinition> Plan(IReadOnlyDictionary<string, int> picks, HeroClass heroClass, List<string>? added) =>
        [.. BossTrial.PlanFor(picks, added ?? [], heroClass).Where(static boon => !boon.IsPartyWide)];

    public static int[] Rarities(IEnumerable<BoonDefinition> plan) => [.. plan.Select(static boon => (int)boon.Rarity)];

    /// <summary>Returns the boons that the budget allows, and adds the ids of all others to a list.</summary>
    public static List<BoonDefinition> Fitted(IReadOnlyList<BoonDefinition> plan, List<string> dropped)
    {
        var fits = PvpRules.Fit(Rarities(plan));
        dropped.AddRange(plan.Where((_, i) => !fits[i]).Select(static boon => boon.Id));
        return [.. plan.Where((_, i) => fits[i])];
    }

    public static string DescribeSpent(IReadOnlyList<int> spent) => string.Join(
        ' ', new[] { "common", "uncommon", "rare", "legendary" }.Select((name, i) => $"{name} {spent[i]}/{PvpRules.Budget[i]}"));

    private static void Equip(Fighter fighter, IReadOnlyDictionary<string, int> picks)
    {
        var hero = fighter.Hero;
        List<string> dropped = [];
        List<string?> skipped = [];
        var boons = Fitted(Plan(picks, hero.Class, null), dropped);
        var granted = RewardPool.GrantInOrder(hero, boons, skipped);
        if (hero.RemotePlayer.OrNull() is { } far)
            foreach (var id in granted) far.TargetBoonGranted(BoonCatalog.ById(id)!.Name);
        Log.Info(
            $"[PvP] loadout {Mark(fighter.Seat)} {hero.Class} team={TeamOf(fighter.Seat)}: granted [{string.Join(',', granted)}] "
            + $"spent {DescribeSpent(PvpRules.Spent(Rarities(boons)))}"
            + (dropped.Count > 0 ? $"; over budget, dropped [{string.Join(',', dropped)}]" : "")
            + (skipped.Count > 0 ? $"; unavailable [{string.Join(',', skipped)}]" : ""));
    }
}
