using Engine.Canvas;

namespace Harness.Roguelike;

/// <summary>Chooses a hero's boons for a match in the panel where a player would, and tests whether that keeps to the budget.</summary>
internal sealed class PartyLoadout(RunDriver driver)
{
    private const int Pages = 4;

    private static readonly string[] TooMany = ["duj_oath", "mekhk_khel"];

    private readonly RoguelikeHUD? hud = Platform.Current.HasGraphics ? Find.First<RoguelikeHUD>() : null;

    private static HeroClass Class => HeroClasses.Selected;

    private static string Usual => Class switch
    {
        HeroClass.Swordsman => "whirlwind:1+bashlam_crown:1+solsa_oath:1+wolf_blood:1+falcon:1+blood_debt:1+yakh:1+draw_cut:1"
            + "+blooded_steel:1+kinzhal_edge:3+whetstone:2+quick_hands:1",
        HeroClass.Bowman => "kinzhal_throw:1+sheath_of_three:1+solsa_oath:1+eagle_eye:1+falcon:1+wolf_blood:1+broadhead:1+fire_arrows:1"
            + "+blood_debt:1+steady_draw:2+kinzhal_edge:3+whetstone:1",
        HeroClass.Axeman => "mountain_falls:1+solsa_oath:1+splitting_maul:1+falcon:1+wolf_blood:1+unbowed:1+blood_debt:1+yakh:1"
            + "+blooded_steel:1+felling_stroke:3+brass_boss:1+kinzhal_edge:2",
        HeroClass.Abrek => "lone_wolfs_oath:1+solsa_oath:1+wolfs_pack:1+falcon:1+wolf_blood:1+throat_cut:2+long_smoke:1+blood_debt:1"
            + "+belt_of_blades:3+soft_ichigi:1+kinzhal_edge:2",
    };

    public static string? FindError(string text) => text != "none"
        && text.Split(['+', ','], StringSplitOptions.RemoveEmptyEntries).FirstOrDefault(static pick => BossTrial.Parse(pick).Count == 0) is { } wrong
            ? $"\"{wrong}\" is no BOON:COUNT."
            : null;

    public IEnumerator<Wait> Choose()
    {
        if (hud != null) hud.Trials.OpenPvp();
        yield return Wait.Frame;
        Pick(BossTrial.Parse(Switches.PvpLoadout.IsSet ? Switches.PvpLoadout.Text : Usual));
        var plan = PvpMatch.Plan(PvpMatch.Picks, Class, null);
        var isValid = (hud == null || TrialPanel.IsOpen) && PvpRules.WithinBudget(PvpMatch.Rarities(plan));
        driver.LogEvent(
            $"pvp picker: open {TrialPanel.IsOpen}, {Class} loadout {BossTrial.Describe(PvpMatch.Picks)}; "
            + $"plan [{string.Join(',', plan.Select(static boon => boon.Id))}] spent {Spent(plan)} -> {(isValid ? "within budget OK" : "FAIL")}");
        if (Switches.PvpCheck.On) yield return Wait.For(CheckBudget());
        if (hud != null) yield return Wait.For(LookOver());
    }

    private static string Spent(IEnumerable<BoonDefinition> plan) => PvpMatch.DescribeSpent(PvpRules.Spent(PvpMatch.Rarities(plan)));

    private void Pick(Dictionary<string, int> picks)
    {
        PvpMatch.Picks.Clear();
        foreach (var (id, count) in picks) PvpMatch.Picks[id] = count;
        Press("Tab0");
    }

    /// <summary>
    /// Tests that boons beyond the budget are removed when the match begins, and that the panel doesn't take them in the first place.
    /// </summary>
    private IEnumerator<Wait> CheckBudget()
    {
        Dictionary<string, int> before = new(PvpMatch.Picks), overBudget = new(before);
        foreach (var boon in TooMany) overBudget[boon] = 1;
        List<string> dropped = [];
        var fittedPlan = PvpMatch.Fitted(PvpMatch.Plan(overBudget, Class, null), dropped);
        var isCut = PvpRules.WithinBudget(PvpMatch.Rarities(fittedPlan)) && dropped.Count == TooMany.Length;
        driver.LogEvent(
            $"pvp budget check: over-budget loadout cut to {Spent(fittedPlan)}, dropped [{string.Join(',', dropped)}] -> {Verdicts.Of(isCut)}");
        if (hud == null) yield break;
        var wasTapped = Tap(BoonCatalog.ById(TooMany[0])!);
        yield return Wait.Frame;
        var count = PvpMatch.Picks.GetValueOrDefault(TooMany[0]);
        var isWithinBudget = wasTapped && count == 0 && PvpRules.WithinBudget(PvpMatch.Rarities(PvpMatch.Plan(PvpMatch.Picks, Class, null)));
        driver.LogEvent($"pvp budget check: tap on a third legendary leaves it at {count} -> {Verdicts.Of(isWithinBudget)}");
        Pick(before);
    }

    private IEnumerator<Wait> LookOver()
    {
        var usual = UiLocalization.Language;
        foreach (var language in UiLanguages.All)
        {
            UiLocalization.Select(language);
            Press($"Tab{(int)language % Pages}");
            yield return Wait.Frames(3);
            yield return Wait.For(driver.Interface.Shoot($"pvp picker {language}"));
        }
        UiLocalization.Select(usual);
        Press("Tab0");
        yield return Wait.Frame;
    }

    /// <summary>Turns the pages until the boon's card is there, and presses it. Returns whether it was found.</summary>
    private bool Tap(BoonDefinition boon)
    {
        for (var page = 0; page < Pages; page++)
        {
            Press($"Tab{page}");
            var card = Buttons().FirstOrDefault(card => card.Owner.Active && card.Name.StartsWith("Upgrade", StringComparison.Ordinal)
                && card.Owner.GetInChildren<Label>() is { } label && boon.Name.EndsWith(label.Text, StringComparison.Ordinal));
            if (card == null) continue;
            card.Click();
            return true;
        }
        return false;
    }

    private void Press(string button) => Buttons().FirstOrDefault(candidate => candidate.Name == button).OrNull()?.Click();

    private Button[] Buttons() => hud != null ? hud.Trials.Root.Owner.GetAllInChildren<Button>() : [];
}
