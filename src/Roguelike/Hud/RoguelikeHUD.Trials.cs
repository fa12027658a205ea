/*
 * Sets up a boss trial, or the picks for a match between players, on one panel. What is chosen
 * lives outside the panel's widgets, in BossTrial and TrialPicks; a button changes it and
 * RefreshTrials then redraws everything from there. TrialGroups sorts the boons into four tabs,
 * and the same 21 cells are reused for whichever tab is open. OpenTrials opens and closes the
 * panel, and trialPvp tells which of the two uses it serves. BuildTrialPanel has to run before
 * RefreshTrials, which needs its plates.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>Where a player sets up a trial: which boss, how grown a village, and which boons. It opens by two taps on the logo.</summary>
public sealed partial class RoguelikeHUD
{
    private const int TrialColumns = 7, TrialCells = 3 * TrialColumns;
    private const float SecretSeconds = 2;

    /// <summary>
    /// Read by index: the place of an aul name is the level it selects, and a tab name has the
    /// place of its group in TrialGroups.
    /// </summary>
    private static readonly string[]
        TrialAulNames = ["None", "Half", "Full"], TrialPresetNames = ["Early (3)", "Mid (7)", "Late (12)", "Clear"],
        TrialTabNames = ["ABILITIES", "ATTACK", "PROTECTION", "KIN & OTHER"];

    private readonly List<Button> trialBossPlates = [], trialAulPlates = [], trialTabPlates = [];
    private readonly (Button Plate, Label Name, Image Rarity)[] trialCells = new (Button, Label, Image)[TrialCells];
    private Box trialPanel = null!, trialContent = null!;
    private Label trialHeading = null!, trialNote = null!, trialDetail = null!;
    private (HeroClass Class, bool Pvp, List<BoonDefinition>[] Groups)? trialGroups;
    private string? trialInspected;
    private int trialTab;
    /// <summary>
    /// So far in the past that a tap on the second place alone is too late.
    /// </summary>
    private float secretFirstAt = float.NegativeInfinity;

    public static bool TrialsOpen { get; private set; }

    public void OpenTrials(bool open)
    {
        // The picks are saved and the match left while trialPvp still tells that there is one; it
        // is cleared right after, so this call opens the panel for the boss trial.
        if (!open && trialPvp)
        {
            PvpMatch.SavePicks(HeroClasses.Selected);
            game.LeavePvp();
        }
        trialPvp = false;
        // Outside the title the panel stays closed, whatever was asked.
        TrialsOpen = open && game.State == RunState.Title;
        // Passes on the state unchanged, so that the handler runs again with the new TrialsOpen.
        HandleStateChanged(game.State);
    }

    public void StartTrial()
    {
        BossTrial.SaveSelection();
        // Cleared before Begin, so a state change it sets off finds the panel already closed.
        TrialsOpen = false;
        BossTrial.Begin(game, BossTrial.SelectedBoss, BossTrial.SelectedPicks, BossTrial.SelectedAul);
    }

    internal void SetTrial(int boss, int aul, IReadOnlyDictionary<string, int> picks)
    {
        (BossTrial.SelectedBoss, BossTrial.SelectedAul) = (boss, aul);
        // Copied first, because picks may be SelectedPicks itself, which the next line empties.
        Dictionary<string, int> chosen = new(picks);
        BossTrial.SelectedPicks.Clear();
        foreach (var (id, count) in chosen) BossTrial.SelectedPicks[id] = count;
        RefreshTrials();
    }

    private static string TrialName(BoonDefinition boon) =>
        boon.Name.StartsWith("UNLOCK: ", StringComparison.Ordinal) ? boon.Name["UNLOCK: ".Length..] : boon.Name;

    /// <summary>Two places on the logo that nothing shows.</summary>
    private void BuildTrialSecret(Box logo)
    {
        // Left first, then right: the areas are centred at a quarter and three quarters of the
        // logo.
        Area("TrialFirst", -.25f, () => secretFirstAt = Clock.RealNow);
        Area("TrialSecond", .25f, () =>
        {
            var waited = Clock.RealNow - secretFirstAt;
            // Used up by any second tap, in time or not, so each try starts again at the first
            // place.
            secretFirstAt = float.NegativeInfinity;
            if (waited > SecretSeconds) return;
            Log.Info("[Trial] secret opened");
            OpenTrials(true);
        });

        void Area(string name, float shift, Action tapped)
        {
            var area = logo.Image(name, null, Colour.Clear);
            area.Box.Place(new(.5f + shift, .5f), Centre, default, new(.22f * logo.Extra.X, .7f * logo.Extra.Y));
            area.IsTarget = true;
            var button = area.Add<Button>();
            button.Target = area;
            button.Clicked += tapped;
        }
    }

    private void BuildTrialPanel(Box parent)
    {
        BossTrial.LoadSelection();
        trialPanel = MenuBackdrop(parent, "TrialPanel", .82f);
        trialPanel.Get<Image>()!.IsTarget = true;
        trialContent = new SceneObject("Content", trialPanel.Transform).Add<Box>().Place(Centre, Centre, default, new(1840, 1080));
        trialHeading = trialContent.Label("Heading", "BOSS TRIAL", TextRole.Heading, 40, Centre, new(0, 490), 900, UiFactory.Chalk);
        TrialPlate("Back", "BACK", -700, 490, 300, () => OpenTrials(false));
        // trialOnly gathers what belongs to the boss trial alone; the tabs and cells aren't added,
        // as both modes use them.
        trialOnly.Add(TrialPlate("Start", "START", 700, 490, 300, StartTrial, Surface.Primary).Owner);
        BuildPvpControls();
        ReadOnlySpan<(string, float)> rows = [("BOSS", 400), ("FAMILY AUL", 308), ("UPGRADES", 215)];
        foreach (var (name, y) in rows)
        {
            var row = trialContent.Label(
                "Row", name, TextRole.Caption, 26, Centre, new(-725, y), 190, UiFactory.Chalk, TextAlignment.Right);
            row.BestFit(16);
            if (name != "UPGRADES") trialOnly.Add(row.Owner);
        }
        for (var i = 0; i < BossTrial.BossIds.Count; i++)
        {
            // The handler needs its own copy: it runs after the loop, when i has reached its end
            // value, and would otherwise choose that for every plate.
            var boss = i;
            trialBossPlates.Add(TrialPlate(
                $"Boss{i}", BossTrial.BossName(i), 316 * i - 560, 400, 300, () => Choose(() => BossTrial.SelectedBoss = boss)));
        }
        for (var i = 0; i < TrialAulNames.Length; i++)
        {
            var level = i;
            trialAulPlates.Add(TrialPlate(
                $"Aul{i}", TrialAulNames[i], 216 * i - 610, 308, 200, () => Choose(() => BossTrial.SelectedAul = level)));
        }
        for (var i = 0; i < TrialPresetNames.Length; i++)
        {
            var preset = i;
            // Replaces the picks but keeps boss and aul; an index past the end of the presets
            // gives an empty set, which clears them.
            trialOnly.Add(TrialPlate($"Fill{i}", TrialPresetNames[i], 216 * i + 90, 308, 200, () => SetTrial(
                BossTrial.SelectedBoss, BossTrial.SelectedAul, preset < BossTrial.PresetIds.Count ? BossTrial.Preset(preset) : [])).Owner);
        }
        trialOnly.AddRange(trialBossPlates.Concat(trialAulPlates).Select(static plate => plate.Owner));
        for (var i = 0; i < TrialTabNames.Length; i++)
        {
            var tab = i;
            trialTabPlates.Add(TrialPlate($"Tab{i}", TrialTabNames[i], 316 * i - 560, 215, 300, () => Choose(() => trialTab = tab)));
        }
        for (var i = 0; i < TrialCells; i++) trialCells[i] = BuildTrialCell(i);
        trialNote = Words(trialContent, "Note", TextRole.Small, 22, TextAlignment.Centre, 15, UiFactory.Chalk);
        trialNote.Box.Place(Centre, Centre, new(0, -208), new(1830, 40));
        var detail = trialContent.Plate("Detail", Surface.Panel, Centre, Centre, new(0, -385), new(1834, 270), 1.25f);
        detail.Frame(UiFactory.Edges.None);
        trialDetail = Words(detail.Box, "Text", TextRole.Body, 24, TextAlignment.TopLeft, 15, UiFactory.Ink);
        trialDetail.Box.Fill(36);
        trialPanel.Owner.SetActive(false);

        // Redraws after the change, as RefreshTrials reads what it has just written.
        void Choose(Action change)
        {
            change();
            RefreshTrials();
        }
    }

    private Label Words(Box parent, string name, TextRole role, float size, TextAlignment alignment, float smallest, Colour colour)
    {
        var words = parent.Label(name, "", role, size, colour, alignment);
        words.BestFit(smallest);
        return words;
    }

    private Button TrialPlate(string name, string text, float x, float y, float width, Action action, Surface surface = Surface.Card)
    {
        var size = Touch ? 28 : 24;
        var plate = trialContent.Plate(name, surface, Centre, Centre, new(x, y), new(width, Touch ? 84 : 64), 1.6f);
        var label = plate.Box.Label(
            "Label", text, TextRole.Caption, size, Centre, default, width - 24,
            surface == Surface.Primary ? StoneBronzeUiTheme.ActionLight : UiFactory.Ink);
        label.BestFit(14);
        return plate.Tappable(action);
    }

    private (Button, Label, Image) BuildTrialCell(int index)
    {
        // Index 9 gives row 1 and column 2, so x = 264 × 2 - 792 = -264 and y = 100 - 110 = -10.
        // Column 3, the middle of the seven, lies at 0.
        var (row, column) = Math.DivRem(index, TrialColumns);
        var cell = trialContent.Plate(
            $"Upgrade{index}", Surface.Card, Centre, Centre, new(264 * column - 792, 100 - 110 * row), new(250, 100), 1.6f);
        var rarity = cell.Box.Image("Rarity", null);
        rarity.Box.Place(LeftMiddle, LeftMiddle, new(14, 0), new(12, 74));
        var name = Words(cell.Box, "Label", TextRole.Body, 22, TextAlignment.Centre, 14, UiFactory.Ink);
        // Starts at 30 to clear the rarity stripe, which covers 14 to 26.
        name.Box.Fill(new(30, 12), new(12));
        return (cell.Tappable(() => StepTrialPick(index)), name, rarity);
    }

    /// <summary>Abilities with what builds on them, then attack, protection, and the rest.</summary>
    private List<BoonDefinition>[] TrialGroups()
    {
        var heroClass = HeroClasses.Selected;
        // Callers get the cached lists themselves, so they must only read them.
        if (trialGroups is { } known && (known.Class, known.Pvp) == (heroClass, trialPvp)) return known.Groups;
        List<BoonDefinition>[] groups = [[], [], [], []];
        foreach (var boon in BoonCatalog.All)
        {
            // Boons that need another are left out here and come in behind the one they build on.
            if (BossTrial.NeedsAnother(boon.Id) || !boon.IsFor(heroClass)) continue;
            var ability = boon.Tags.HasFlag(BoonTag.Active) || boon.Id == "second_wind";
            // The order of the tests matters: an offensive boon for the whole party goes to group
            // 3, not 1, and an ability goes to 0 whatever else it is.
            groups[ability ? 0 : boon.Tags is BoonTag.None || boon.IsPartyWide ? 3 : boon.IsOffensive ? 1 : 2].Add(boon);
            if (ability) groups[0].AddRange(BossTrial.BuildingOn(boon.Id).Where(more => more.IsFor(heroClass)));
        }
        groups[0].AddRange(BossTrial.BuildingOn(null));
        // Taken out before the lists are cached, which is why the mode is part of the key.
        if (trialPvp)
            foreach (var group in groups) group.RemoveAll(static boon => boon.IsPartyWide);
        trialGroups = (heroClass, trialPvp, groups);
        return groups;
    }

    private void StepTrialPick(int cell)
    {
        var group = TrialGroups()[trialTab];
        if (cell >= group.Count) return;
        var boon = group[cell];
        // Counts round from 0 to MaxPick and back: with 3 the taps give 1, 2, 3, 0.
        var next = (TrialPicks.GetValueOrDefault(boon.Id) + 1) % (BossTrial.MaxPick(boon) + 1);
        // Over the budget the pick falls back to 0 instead of staying where it was, so a tap can
        // still free its slots.
        TrialPicks[boon.Id] = trialPvp && next > 0 && !FitsBudget(boon.Id, next) ? 0 : next;
        trialInspected = boon.Id;
        RefreshTrials();
    }

    private void RefreshTrials()
    {
        if (!trialPanel.Owner.Active) return;
        // 1880 is the content's 1840 and a margin of 20 on each side; a canvas 1504 wide gives .8.
        trialContent.Scale = new(MathF.Min(1, canvas.Box.Size.X / 1880));
        SwitchTrialMode();
        Mark(trialBossPlates, BossTrial.SelectedBoss);
        Mark(trialAulPlates, BossTrial.SelectedAul);
        Mark(trialTabPlates, trialTab);
        var group = TrialGroups()[trialTab];
        for (var i = 0; i < TrialCells; i++)
        {
            var (plate, name, rarity) = trialCells[i];
            plate.Owner.SetActive(i < group.Count);
            if (i >= group.Count) continue;
            var boon = group[i];
            var count = TrialPicks.GetValueOrDefault(boon.Id);
            StoneBronzeUiTheme.ApplyButton(plate, count > 0 ? Surface.Primary : Surface.Card);
            LocalizedText.Set(name, count > 0 ? $"{TrialName(boon)} x{count}" : TrialName(boon));
            name.Colour = count > 0 ? StoneBronzeUiTheme.ActionLight : UiFactory.Ink;
            rarity.Colour = Colour.Mix(RarityInfo.Of(boon.Rarity).Accent, UiFactory.Chalk, count > 0 ? .35f : 0);
        }
        RefreshTrialDetail();
        RefreshTrialNote();

        // Marks by index, so a number outside the list leaves every plate unmarked.
        static void Mark(List<Button> plates, int chosen)
        {
            for (var i = 0; i < plates.Count; i++) StoneBronzeUiTheme.ApplyButton(plates[i], i == chosen ? Surface.Primary : Surface.Card);
        }
    }

    private void RefreshTrialNote()
    {
        List<string> added = [];
        var plan = TrialPlan(TrialPicks, added);
        List<string> lines = [UiLocalization.Text($"Upgrades chosen: {plan.Count}")];
        if (added.Count > 0)
            lines.Add(UiLocalization.Text("Added for you:") + " "
                + string.Join(", ", added.Select(static id => UiLocalization.Text(TrialName(BoonCatalog.ById(id)!)))));
        // Counts an ability once however often it is stacked, since plan can hold a boon several
        // times.
        var abilities = plan.Distinct().Count(static boon => boon.Tags.HasFlag(BoonTag.Active) && !BossTrial.NeedsAnother(boon.Id));
        if (abilities > AbilityBar.BaseSlots)
            lines.Add(UiLocalization.Text($"Only {AbilityBar.BaseSlots} abilities fit the bar; the rest are skipped"));
        if (trialPvp)
        {
            ShowBudget(plan);
            lines.Insert(0, UiLocalization.Text(HeroClasses.Name(HeroClasses.Selected)));
            lines.Add(UiLocalization.Text("Every pick and stack takes a slot of its rarity"));
            shownPvpStatus = game.CoopStatus;
            if (shownPvpStatus.Length > 0) lines.Add(UiLocalization.Text(shownPvpStatus));
        }
        // The pieces are translated already, one by one, so the joined line is set as it stands.
        LocalizedText.SetLiteral(trialNote, string.Join("  ·  ", lines));
    }

    private void RefreshTrialDetail()
    {
        // trialInspected is null until a cell is tapped, so this also covers the first opening.
        if (BoonCatalog.ById(trialInspected) is not { } boon)
        {
            LocalizedText.Set(trialDetail, "Tap an upgrade to see what it gives.");
            return;
        }
        var count = TrialPicks.GetValueOrDefault(boon.Id);
        var (rarity, offer) = (RarityInfo.Of(boon.Rarity), RewardPool.Offer(boon, 0));
        var name = UiLocalization.Text(count > 0 ? $"{TrialName(boon)} x{count}" : TrialName(boon));
        var text = $"<color=#{Hex(rarity.Accent)}><b>{name}</b>  <size=80%>{UiLocalization.Text(rarity.Label)}</size></color>\n"
            + UiLocalization.Text(offer.Description);
        if (!string.IsNullOrEmpty(offer.Cost)) text += $"\n<color=#{Hex(UiFactory.Blood)}>{UiLocalization.Text(offer.Cost)}</color>";
        // What a further pick gives matters only where more than one fits. Offer is asked with 1
        // instead of 0 for those words; without a StackEffect a general sentence does.
        if (BossTrial.MaxPick(boon) > 1)
        {
            var more = boon.StackEffect is null
                ? UiLocalization.Text("Each pick adds the same again.")
                : $"{UiLocalization.Text("Each upgrade:")} {UiLocalization.Text(RewardPool.Offer(boon, 1).Description)}";
            text += $"\n<color=#{Hex(UiFactory.MutedInk)}>{more}</color>";
        }
        LocalizedText.SetLiteral(trialDetail, text);
    }
}
