using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>Shows all boons of a class on four pages, where a player picks those for a trial or a match.</summary>
internal sealed class BoonPicker
{
    /// <summary>Columns of boons on a wide page, and most boons on one tab.</summary>
    private const int Columns = 7, Cells = 3 * Columns;

    /// <summary>The middle of the first row of boons, which lies below the tabs.</summary>
    private const float CellsY = TrialPanel.BoonsY - 115;

    /// <summary>The middle of the note on all boons that are picked.</summary>
    private const float NoteY = CellsY - 308;

    /// <summary>The middle and the height of the plate that tells what the last boon gives.</summary>
    private const float DetailY = NoteY - 177, DetailHeight = 270;

    private static readonly string[] TabNames = ["ABILITIES", "ATTACK", "PROTECTION", "KIN & OTHER"];

    private readonly Box content;
    private readonly RoguelikeGameController game;
    private readonly Button[] tabs;
    private readonly (Button Plate, Label Name, Image Rarity)[] cells;
    private readonly Label budget, note, detail;
    private (HeroClass Class, bool ForMatch, List<BoonDefinition>[] Groups)? groups;
    private string? inspected;
    private string shownStatus = "";
    private int tab;

    public BoonPicker(Box content, RoguelikeGameController game, UprightLayout upright)
    {
        (this.content, this.game) = (content, game);
        budget = AddText(content, "Budget", TextRole.Caption, 30, TextAlignment.Centre, 18, UiFactory.Chalk);
        budget.Box.Place(Anchor.Middle, Anchor.Middle, new(0, 354), new(1600, 70));
        tabs = content.TrialRow("Tab", TabNames, new(TrialPanel.RowLeft, TrialPanel.BoonsY), 300, ShowPage);
        cells = [.. Enumerable.Range(0, Cells).Select(cell => BuildCell(content, cell))];
        note = AddText(content, "Note", TextRole.Small, 22, TextAlignment.Centre, 15, UiFactory.Chalk);
        note.Box.Place(Anchor.Middle, Anchor.Middle, new(0, NoteY), new(1830, 40));
        var plate = content.Plate("Detail", PlateKind.Panel, Anchor.Middle, Anchor.Middle, new(0, DetailY), new(1834, DetailHeight), 1.25f);
        plate.Frame(UiFactory.Edges.None);
        detail = AddText(plate.Box, "Text", TextRole.Body, 24, TextAlignment.TopLeft, 15, UiFactory.Ink);
        detail.Box.Fill(36);
        upright.Add(budget.Box, new(0, 650), new(1000, 400));
        const float uprightCellsY = TrialPanel.BoonsYUpright - 114, uprightNoteY = uprightCellsY - 760, uprightDetailY = uprightNoteY - 186;
        upright.Add(tabs, UprightLayout.Left, TrialPanel.BoonsYUpright, columns: 4);
        upright.Add([.. cells.Select(static cell => cell.Plate)], UprightLayout.Left, uprightCellsY, columns: 3, height: 96);
        upright.Add(note.Box, new(0, uprightNoteY), new(1040, 96));
        upright.Add(plate.Box, new(0, uprightDetailY), new(1040, DetailHeight));
    }

    public bool ForMatch { get; set; }

    public Button FirstTab => tabs[0];

    private Dictionary<string, int> Picks => ForMatch ? PvpMatch.Picks : BossTrial.SelectedPicks;

    public void OpenForMatch()
    {
        ForMatch = true;
        tab = 0;
        inspected = null;
        PvpMatch.LoadPicks(HeroClasses.Selected);
        Log.Info($"[PvP] loadout picker opened: {HeroClasses.Selected} {BossTrial.Describe(PvpMatch.Picks)}");
    }

    public void RefreshSearch()
    {
        if (ForMatch && game.CoopStatus != shownStatus) Refresh();
    }

    /// <summary>Opens the page that lists a boon, and tells what it gives.</summary>
    public void Inspect(string boon)
    {
        inspected = boon;
        tab = Math.Max(Array.FindIndex(GroupBoons(), group => group.Exists(candidate => candidate.Id == boon)), 0);
        Refresh();
    }

    public void Refresh()
    {
        budget.Owner.SetActive(ForMatch);
        LocalizedText.Set(tabs[^1].Owner.GetInChildren<Label>()!, ForMatch ? "OTHER" : TabNames[^1]);
        tabs.Mark(tab);
        var group = GroupBoons()[tab];
        for (var i = 0; i < Cells; i++)
        {
            var (plate, name, rarity) = cells[i];
            plate.Owner.SetActive(i < group.Count);
            if (i >= group.Count) continue;
            var count = Picks.GetValueOrDefault(group[i].Id);
            StoneBronzeUiTheme.ApplyButton(plate, count > 0 ? PlateKind.Primary : PlateKind.Card);
            LocalizedText.Set(name, Counted(group[i], count));
            rarity.Colour = Colour.Mix(RarityInfo.Of(group[i].Rarity).Accent, UiFactory.Chalk, count > 0 ? .35f : 0);
        }
        ShowDetail();
        ShowNote();
    }

    private static string NameOf(BoonDefinition boon) =>
        boon.Name.StartsWith(RewardPool.UnlockPrefix, StringComparison.Ordinal) ? boon.Name[RewardPool.UnlockPrefix.Length..] : boon.Name;

    private static string Counted(BoonDefinition boon, int count) => count > 0 ? $"{NameOf(boon)} x{count}" : NameOf(boon);

    private static Label AddText(Box parent, string name, TextRole role, float size, TextAlignment alignment, float smallest, Colour colour) =>
        parent.Label(name, "", role, size, colour, alignment).BestFit(smallest);

    private (Button, Label, Image) BuildCell(Box content, int index)
    {
        const float Width = 250, Height = 100;
        var (row, column) = Math.DivRem(index, Columns);
        var cell = content.Plate(
            $"Upgrade{index}", PlateKind.Card, Anchor.Middle, Anchor.Middle, new((Width + 14) * (column - Columns / 2), CellsY - (Height + 10) * row),
            new(Width, Height), 1.6f);
        var rarity = cell.Box.Image("Rarity", null);
        rarity.Box.Place(Anchor.Left, Anchor.Left, new(14, 0), new(12, -26)).Span(Anchor.BottomLeft, Anchor.TopLeft);
        var name = AddText(cell.Box, "Label", TextRole.Body, 22, TextAlignment.Centre, 14, UiFactory.Ink);
        name.Box.Fill(new(34, 12), new(20, 12));
        return (cell.Tappable(() => Take(index)), name, rarity);
    }

    private void ShowPage(int page)
    {
        tab = page;
        Refresh();
    }

    /// <summary>
    /// Picks a boon once more. After the most that can be picked, or when a match's budget has no room for another, it isn't picked at all.
    /// </summary>
    private void Take(int cell)
    {
        if (GroupBoons()[tab].ElementAtOrDefault(cell) is not { } boon) return;
        var next = (Picks.GetValueOrDefault(boon.Id) + 1) % (BossTrial.MaxPick(boon) + 1);
        Picks[boon.Id] = ForMatch && next > 0 && !FitsBudget(boon.Id, next) ? 0 : next;
        inspected = boon.Id;
        Refresh();
    }

    private bool FitsBudget(string boon, int count) =>
        PvpRules.WithinBudget(PvpMatch.Rarities(Plan(new Dictionary<string, int>(Picks) { [boon] = count }, [])));

    private List<BoonDefinition> Plan(IReadOnlyDictionary<string, int> picks, List<string> added) =>
        ForMatch ? PvpMatch.Plan(picks, HeroClasses.Selected, added) : BossTrial.Plan(picks, added);

    /// <summary>
    /// Returns the boons of the four pages: abilities with the boons that build on them, then attack, protection, and the rest.
    /// </summary>
    private List<BoonDefinition>[] GroupBoons()
    {
        var heroClass = HeroClasses.Selected;
        if (groups is { } known && (known.Class, known.ForMatch) == (heroClass, ForMatch)) return known.Groups;
        List<BoonDefinition>[] pages = [[], [], [], []];
        foreach (var boon in BoonCatalog.All)
        {
            if (BossTrial.HasRequirement(boon.Id) || !boon.IsFor(heroClass)) continue;
            var ability = boon.Tags.HasFlag(BoonTag.Active) || boon.Id == "second_wind";
            var page = ability ? 0
                : boon.Tags is BoonTag.None || boon.IsPartyWide ? 3
                : boon.IsOffensive ? 1
                : 2;
            pages[page].Add(boon);
            if (ability) pages[0].AddRange(BossTrial.BoonsRequiring(boon.Id).Where(dependent => dependent.IsFor(heroClass)));
        }
        pages[0].AddRange(BossTrial.BoonsRequiring(null));
        if (ForMatch)
            foreach (var group in pages) group.RemoveAll(static boon => boon.IsPartyWide);
        groups = (heroClass, ForMatch, pages);
        return pages;
    }

    private void ShowNote()
    {
        List<string> added = [];
        var plan = Plan(Picks, added);
        List<string> lines = [UiLocalization.Text($"Upgrades chosen: {plan.Count}")];
        if (added.Count > 0)
            lines.Add(UiLocalization.Text("Added for you:") + " "
                + string.Join(", ", added.Select(static id => UiLocalization.Text(NameOf(BoonCatalog.ById(id)!)))));
        var abilities = plan.Distinct().Count(static boon => boon.Tags.HasFlag(BoonTag.Active) && !BossTrial.HasRequirement(boon.Id));
        if (abilities > AbilityBar.BaseSlots)
            lines.Add(UiLocalization.Text($"Only {AbilityBar.BaseSlots} abilities fit the bar; the rest are skipped"));
        if (ForMatch)
        {
            ShowBudget(plan);
            lines.Insert(0, UiLocalization.Text(HeroClasses.Of(HeroClasses.Selected).Name));
            lines.Add(UiLocalization.Text("Every pick and stack takes a slot of its rarity"));
            shownStatus = game.CoopStatus;
            if (shownStatus.Length > 0) lines.Add(UiLocalization.Text(shownStatus));
        }
        LocalizedText.SetLiteral(note, string.Join(MenuParts.Separator, lines));
    }

    private void ShowBudget(IReadOnlyList<BoonDefinition> plan)
    {
        var spent = PvpRules.Spent(PvpMatch.Rarities(plan));
        var parts = Enum.GetValues<BoonRarity>().Reverse().Select(rarity =>
        {
            var info = RarityInfo.Of(rarity);
            var (used, places) = (spent[(int)rarity], PvpRules.Budget[(int)rarity]);
            return $"<color=#{Colour.Mix(info.Accent, UiFactory.Chalk, .45f).Hex()}>{UiLocalization.Text(info.Label)}  {used}/{places}</color>";
        });
        LocalizedText.SetLiteral(budget, string.Join(content.IsUpright() ? "\n" : "     ", parts));
    }

    private void ShowDetail()
    {
        if (BoonCatalog.ById(inspected) is not { } boon)
        {
            LocalizedText.Set(detail, "Tap an upgrade to see what it gives.");
            return;
        }
        var (rarity, picks) = (RarityInfo.Of(boon.Rarity), Picks.GetValueOrDefault(boon.Id));
        var name = UiLocalization.Text(Counted(boon, picks));
        var text = $"<color=#{rarity.Accent.Hex()}><b>{name}</b>  <size=80%>{UiLocalization.Text(rarity.Label)}</size></color>\n"
            + UiLocalization.Text(boon.EffectOf(Math.Max(1, picks)));
        if (!string.IsNullOrEmpty(boon.Cost)) text += $"\n<color=#{UiFactory.Blood.Hex()}>{UiLocalization.Text(boon.Cost)}</color>";
        if (BossTrial.MaxPick(boon) > 1)
        {
            var more = boon.StackEffect.Length == 0
                ? UiLocalization.Text("Each pick makes it stronger.")
                : $"{UiLocalization.Text("Each upgrade:")} {UiLocalization.Text(RewardPool.Offer(boon, 1).Description)}";
            text += $"\n<color=#{UiFactory.MutedInk.Hex()}>{more}</color>";
        }
        LocalizedText.SetLiteral(detail, text);
    }
}
