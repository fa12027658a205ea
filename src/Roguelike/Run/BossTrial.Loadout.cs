using System.Globalization;

namespace Roguelike.Run;

/// <summary>The loadouts of boons that players take into trials. Matches between heroes use the same ones.</summary>
public sealed partial class BossTrial
{
    public const string SelectionKey = "Roguelike.TrialPicks";

    /// <summary>Most times that one boon can be picked, even if a run would grant it more often.</summary>
    private const int MostPicks = 3;

    /// <summary>Number of boons that each preset takes from the list.</summary>
    private static readonly int[] PresetCounts = [3, 7, 12];

    /// <summary>Boons that do nothing without another one. Null stands for any ability.</summary>
    private static readonly (string Boon, string? Needs)[] Needs =
    [
        ("sheath_of_three", "kinzhal_throw"), ("cliff_breaker", "mountain_leap"), ("bashlam_crown", "whirlwind"),
        ("turpal_heart", "second_wind"), ("stones_come_down", "field_stones"), ("field_is_won", "turpal_challenge"),
        ("belkhi", "kortali"), ("blood_price", null),
    ];

    public static IReadOnlyList<string> BossIds { get; } =
        ["elder", .. UltimateBoss.All.OrderBy(static boss => boss.Number).Select(static boss => boss.Id)];

    /// <summary>How far the home village, the aul, is built.</summary>
    public static IReadOnlyList<string> AulIds { get; } = ["none", "half", "full"];

    public static IReadOnlyList<string> PresetIds { get; } = ["early", "mid", "late"];

    public static int SelectedBoss { get; set; }

    public static int SelectedAul { get; set; } = 1;

    public static Dictionary<string, int> SelectedPicks { get; } = [];

    public static bool HasRequirement(string boon) => Needs.Any(need => need.Boon == boon);

    /// <summary>Returns the boons that need a certain one, or for null those that need just any ability.</summary>
    public static IEnumerable<BoonDefinition> BoonsRequiring(string? boon) =>
        Needs.Where(need => need.Needs == boon).Select(static need => BoonCatalog.ById(need.Boon)!);

    public static int MaxPick(BoonDefinition boon) => Math.Min(boon.MaxStacks, MostPicks);

    public static string BossName(int boss) => boss == 0 ? UlmarGiant.ElderName : UltimateBoss.ById(BossIds[boss])!.Name;

    public static MetaSave AulPreset(int level) => level switch { 0 => new(), 1 => MetaSave.Half(), _ => MetaSave.Maxed() };

    public static Dictionary<string, int> Preset(int preset) =>
        PresetBoons(HeroClasses.Selected).Take(PresetCounts[preset]).CountBy(static id => id).ToDictionary();

    /// <summary>Returns the boons of the presets in the order in which they are taken. A class can use all of its list.</summary>
    private static string[] PresetBoons(HeroClass heroClass)
    {
        var (ability, seventh, ninth, last) = HeroClasses.Of(heroClass).TrialBoons;
        return
        [
            "blood_debt", ability, "kinzhal_edge", "wolf_blood", "kinzhal_edge", "falcon", seventh, "solsa_oath", ninth, "whetstone", "yakh", last,
        ];
    }

    /// <summary>Returns picks as text in the catalogue's order, such as "whirlwind:2,yakh:1", or "none" if there are none.</summary>
    public static string Describe(IReadOnlyDictionary<string, int> picks)
    {
        var chosen = BoonCatalog.All.Where(boon => picks.GetValueOrDefault(boon.Id) > 0).Select(boon => $"{boon.Id}:{picks[boon.Id]}");
        return string.Join(',', chosen) is { Length: > 0 } text ? text : "none";
    }

    /// <summary>Reads picks from a text. Entries that can't be read are left out.</summary>
    public static Dictionary<string, int> Parse(string? text)
    {
        Dictionary<string, int> picks = [];
        foreach (var entry in (text ?? "").Split([',', '+'], StringSplitOptions.RemoveEmptyEntries))
            if (entry.Split(':') is [var id, var countText, ..] && BoonCatalog.ById(id.Trim()) is { } boon
                && int.TryParse(countText, CultureInfo.InvariantCulture, out var count) && count > 0)
                picks[boon.Id] = Math.Min(count, MaxPick(boon));
        return picks;
    }

    public static void LoadSelection()
    {
        if (Preferences.GetString(SelectionKey, "").Split(';') is not [var boss, var aul, var picks]
            || !int.TryParse(boss, CultureInfo.InvariantCulture, out var bossIndex)
            || !int.TryParse(aul, CultureInfo.InvariantCulture, out var aulIndex)) return;
        SelectedBoss = Math.Clamp(bossIndex, 0, BossIds.Count - 1);
        SelectedAul = Math.Clamp(aulIndex, 0, AulIds.Count - 1);
        SelectedPicks.Clear();
        foreach (var (id, count) in Parse(picks)) SelectedPicks[id] = count;
    }

    public static void SaveSelection()
    {
        Preferences.SetString(SelectionKey, $"{SelectedBoss};{SelectedAul};{Describe(SelectedPicks)}");
        Preferences.Save();
    }

    public static List<BoonDefinition> Plan(IReadOnlyDictionary<string, int> picks, List<string> added) =>
        PlanFor(picks, added, HeroClasses.Selected);

    /// <summary>Returns the boons to grant. Those that others need come first, and are added if the player has forgotten them.</summary>
    public static List<BoonDefinition> PlanFor(IReadOnlyDictionary<string, int> picks, List<string> added, HeroClass heroClass)
    {
        var chosen = BoonCatalog.All.Where(boon => picks.GetValueOrDefault(boon.Id) > 0 && boon.IsFor(heroClass))
            .ToDictionary(static boon => boon.Id, boon => picks[boon.Id]);
        var hasAbility = chosen.Keys.Any(IsAbility);
        foreach (var (boon, fixedNeed) in Needs)
        {
            var need = fixedNeed;
            // Where any ability will do, a hero without one gets one that his class can use.
            if (need is null && !hasAbility) need = HeroClasses.Of(heroClass).TrialBoons.Ability;
            if (need is null || !chosen.ContainsKey(boon) || !chosen.TryAdd(need, 1)) continue;
            added.Add(need);
            hasAbility |= IsAbility(need);
        }
        return
        [
            .. BoonCatalog.All.Where(boon => chosen.ContainsKey(boon.Id)).OrderBy(static boon => HasRequirement(boon.Id))
                .SelectMany(boon => Enumerable.Repeat(boon, chosen[boon.Id])),
        ];

        static bool IsAbility(string id) => !HasRequirement(id) && BoonCatalog.ById(id)!.Tags.HasFlag(BoonTag.Active);
    }
}
