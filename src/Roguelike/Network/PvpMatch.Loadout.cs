namespace Roguelike.Network;

/// <summary>The boons that fighters bring along: as many of each rarity as the budget allows.</summary>
public sealed partial class PvpMatch
{
    /// <summary>The boons that this player has chosen for his class, and how many of each.</summary>
    public static Dictionary<string, int> Picks { get; } = [];

    public static string PicksKey(HeroClass heroClass) => $"Roguelike.PvpPicks.{heroClass}";

    /// <summary>Returns the boons that a class takes into a match until its player chooses others, as text. They use up the budget.</summary>
    public static string UsualPicks(HeroClass heroClass) => heroClass switch
    {
        HeroClass.Bowman => "kinzhal_throw:1,turpal_heart:1,solsa_oath:1,eagle_eye:1,falcon:1,second_wind:1,broadhead:1,fire_arrows:1"
            + ",blood_debt:1,steady_draw:2,kinzhal_edge:3,whetstone:1",
        HeroClass.Axeman => "mountain_falls:1,solsa_oath:1,splitting_maul:1,falcon:1,mountain_leap:1,unbowed:1,blood_debt:1,yakh:1"
            + ",blooded_steel:1,felling_stroke:3,brass_boss:1,kinzhal_edge:2",
        HeroClass.Abrek => "turpal_heart:1,solsa_oath:1,second_wind:1,falcon:1,mountain_leap:1,throat_cut:2,long_smoke:1,blood_debt:1"
            + ",belt_of_blades:3,soft_ichigi:1,kinzhal_edge:2",
        _ => "whirlwind:1,bashlam_crown:1,solsa_oath:1,second_wind:1,falcon:1,blood_debt:1,yakh:1,draw_cut:1,blooded_steel:1"
            + ",kinzhal_edge:3,whetstone:2,quick_hands:1",
    };

    public static void LoadPicks(HeroClass heroClass)
    {
        Picks.Clear();
        foreach (var (id, count) in BossTrial.Parse(Preferences.GetString(PicksKey(heroClass), UsualPicks(heroClass)))) Picks[id] = count;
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
