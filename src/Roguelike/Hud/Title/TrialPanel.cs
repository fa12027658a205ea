using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>
/// The panel where a player sets up a trial: the boss, how far the village is built, and the boons. It also serves to prepare for a
/// match, which limits the boons of each rarity.
/// </summary>
internal sealed class TrialPanel
{
    /// <summary>The left edge of the buttons in each row, behind its name.</summary>
    public const float RowLeft = -710;

    /// <summary>The middle of the row that chooses the kind of boons, on a wide page and on an upright one.</summary>
    public const float BoonsY = 215, BoonsYUpright = PresetsYUpright - UprightLayout.RowsApart;

    /// <summary>Width of a wide page, below which everything shrinks.</summary>
    private const float PageWidth = 1880;

    /// <summary>Middles of the rows on a wide page.</summary>
    private const float HeadY = 490, BossesY = 400, VillagesY = 308;

    /// <summary>The left edge of the buttons in each row of an upright page.</summary>
    private const float RowLeftUpright = -314;

    /// <summary>Middles of the rows on an upright page, where the bosses take two, and the presets have one of their own.</summary>
    private const float BossesYUpright = 809, VillagesYUpright = BossesYUpright - 2 * UprightLayout.RowsApart,
        PresetsYUpright = VillagesYUpright - UprightLayout.RowsApart;

    /// <summary>The row at the foot of an upright page, which leads back or begins: its middle and its height.</summary>
    private const float FootYUpright = -880, FootHeight = 112;

    private static readonly Vector2 WidePage = new(1840, 1080);

    private static readonly string[] VillageNames = ["None", "Half", "Full"], PresetNames = ["Early (3)", "Mid (7)", "Late (12)", "Clear"];

    private readonly RoguelikeGameController game;
    private readonly Box canvas, content;
    private readonly Action onSwitched;
    private readonly List<SceneObject> trialOnly = [], matchOnly = [];
    private readonly Button[] bosses, villages;
    private readonly Label heading;
    private readonly SceneObject upgrades;
    private readonly BoonPicker picker;
    private readonly UprightLayout upright = new();

    /// <param name="switched">Called when the panel has opened or closed, so that the title hides or returns.</param>
    public TrialPanel(Box canvas, RoguelikeGameController game, Action switched)
    {
        (this.canvas, this.game, this.onSwitched) = (canvas, game, switched);
        BossTrial.LoadSelection();
        Root = canvas.Backdrop("TrialPanel", .82f);
        Root.Get<Image>()!.TakesPointers = true;
        content = new SceneObject("Content", Root.Transform).Add<Box>().Place(Anchor.Middle, Anchor.Middle, default, WidePage);
        heading = content.Label("Heading", "BOSS TRIAL", TextRole.Heading, 40, Anchor.Middle, new(0, HeadY), 900, UiFactory.Chalk);
        var back = content.TrialPlate("Back", "BACK", new(-700, HeadY), 300, () => OpenTrials(false));
        var start = content.TrialPlate("Start", "START", new(700, HeadY), 300, StartTrial, PlateKind.Primary);
        var host = content.TrialPlate("PvpHost", "HOST", new(470, HeadY), 260, () => StartPvp(host: true), PlateKind.Primary);
        var join = content.TrialPlate("PvpJoin", "JOIN", new(750, HeadY), 260, () => StartPvp(host: false), PlateKind.Primary);
        matchOnly.AddRange([host.Owner, join.Owner]);
        trialOnly.AddRange([start.Owner, AddRowName("BOSS", BossesY, BossesYUpright), AddRowName("FAMILY AUL", VillagesY, VillagesYUpright)]);
        upgrades = AddRowName("UPGRADES", BoonsY, PresetsYUpright);
        bosses = content.TrialRow(
            "Boss", Enumerable.Range(0, BossTrial.BossIds.Count).Select(BossTrial.BossName), new(RowLeft, BossesY), 300,
            boss => Choose(() => BossTrial.SelectedBoss = boss));
        // Some names are too long for one line.
        foreach (var boss in bosses)
        {
            var name = boss.Owner.GetInChildren<Label>()!;
            name.Style = name.Style with { Wraps = true, LineSpacing = -20 };
            name.Box.Fill(new(12, 7), new(12, 7));
        }
        villages = content.TrialRow(
            "Aul", VillageNames, new(RowLeft, VillagesY), 200, level => Choose(() => BossTrial.SelectedAul = level));
        var presets = content.TrialRow(
            "Fill", PresetNames, new(-10, VillagesY), 200,
            preset => SetTrial(BossTrial.SelectedBoss, BossTrial.SelectedAul, preset < BossTrial.PresetIds.Count ? BossTrial.Preset(preset) : []));
        trialOnly.AddRange(bosses.Concat(villages).Concat(presets).Select(static plate => plate.Owner));
        picker = new(content, game, upright);
        upright.Add(heading.Box, new(0, 905), new(1000, 80));
        upright.Add(bosses, RowLeftUpright, BossesYUpright, columns: 2);
        upright.Add(villages, RowLeftUpright, VillagesYUpright, columns: 3);
        upright.Add(presets, RowLeftUpright, PresetsYUpright, columns: 4);
        upright.Add([back, host, join], UprightLayout.Left, FootYUpright, columns: 3, FootHeight);
        upright.Add([start], -169, FootYUpright, columns: 1, FootHeight);
        Root.Owner.SetActive(false);

        void Choose(Action change)
        {
            change();
            Refresh();
        }
    }

    public static bool IsOpen { get; private set; }

    public Box Root { get; }

    /// <summary>The button that keys and pads select first: the upgrades' first tab, and not the way back.</summary>
    public Button FirstButton => picker.FirstTab;

    /// <summary>Marks the panel as closed, since the next scene begins without it.</summary>
    public static void Forget() => IsOpen = false;

    public void Layout()
    {
        var (isUpright, page) = (canvas.IsUpright(), canvas.Size / UprightLayout.MinPage);
        content.ExtraSize = isUpright ? UprightLayout.MinPage : WidePage;
        content.Scale = new(isUpright ? MathF.Min(page.X, page.Y) : MathF.Min(1, canvas.Size.X / PageWidth));
        upright.Lay(isUpright);
        Refresh();
    }

    public void OpenTrials(bool open)
    {
        if (!open && picker.ForMatch)
        {
            PvpMatch.SavePicks(HeroClasses.Selected);
            game.LeavePvp();
        }
        picker.ForMatch = false;
        IsOpen = open && game.State == RunState.Title;
        onSwitched();
    }

    public void OpenPvp()
    {
        if (game.State != RunState.Title || IsOpen) return;
        // A search for a party finds no rival, but would interrupt the player's choice.
        game.LeavePvp();
        picker.OpenForMatch();
        IsOpen = true;
        onSwitched();
    }

    public void StartTrial()
    {
        BossTrial.SaveSelection();
        IsOpen = false;
        BossTrial.Begin(game, BossTrial.SelectedBoss, BossTrial.SelectedPicks, BossTrial.SelectedAul);
    }

    public void SetTrial(int boss, int aul, IReadOnlyDictionary<string, int> picks)
    {
        (BossTrial.SelectedBoss, BossTrial.SelectedAul) = (boss, aul);
        Dictionary<string, int> chosen = new(picks);
        BossTrial.SelectedPicks.Clear();
        foreach (var (id, count) in chosen) BossTrial.SelectedPicks[id] = count;
        Refresh();
    }

    public void Inspect(string boon) => picker.Inspect(boon);

    /// <summary>Closes the panel as soon as the game has left the title.</summary>
    public void Follow(RunState state)
    {
        IsOpen &= state == RunState.Title;
        Root.Owner.SetActive(IsOpen);
        Refresh();
    }

    /// <summary>Called every frame. Shows how the search for a rival is going, which continues while the player chooses.</summary>
    public void RefreshSearch()
    {
        if (IsOpen) picker.RefreshSearch();
    }

    private void StartPvp(bool host)
    {
        Log.Info($"[PvP] {(host ? "host" : "join")} with {HeroClasses.Selected} {BossTrial.Describe(PvpMatch.Picks)}");
        game.StartPvp(host);
    }

    private SceneObject AddRowName(string name, float y, float yUpright)
    {
        var row = content.Label("Row", name, TextRole.Caption, 26, Anchor.Middle, new(RowLeft - 15, y), 190, UiFactory.Chalk, TextAlignment.Right)
            .BestFit(16);
        upright.Add(row.Box, new(RowLeftUpright - 16, yUpright), new(190, UprightLayout.RowHeight));
        return row.Owner;
    }

    private void Refresh()
    {
        if (!Root.Owner.Active) return;
        foreach (var part in trialOnly) part.SetActive(!picker.ForMatch);
        foreach (var part in matchOnly) part.SetActive(picker.ForMatch);
        upgrades.SetActive(!picker.ForMatch || !content.IsUpright());
        LocalizedText.Set(heading, picker.ForMatch ? "PVP LOADOUT" : "BOSS TRIAL");
        bosses.Mark(BossTrial.SelectedBoss);
        villages.Mark(BossTrial.SelectedAul);
        picker.Refresh();
    }
}
