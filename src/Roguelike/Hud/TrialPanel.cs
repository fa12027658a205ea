using Content.Skin.Pieces;
using Engine.Text;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>
/// Where a player sets up a trial: which boss, how grown a village, and which boons. The same panel arms him for a match, where
/// every boon takes a place of its rarity and there are only so many.
/// </summary>
internal sealed class TrialPanel
{
    private const float PageWidth = 1880;

    private static readonly string[] VillageNames = ["None", "Half", "Full"], PresetNames = ["Early (3)", "Mid (7)", "Late (12)", "Clear"];

    private readonly RoguelikeGameController game;
    private readonly Box canvas, content;
    private readonly Action switched;
    private readonly List<SceneObject> trialOnly = [], matchOnly = [];
    private readonly Button[] bosses, villages;
    private readonly Label heading;
    private readonly BoonPicker picker;

    /// <param name="switched">It has come or gone, and the title goes or comes.</param>
    public TrialPanel(Box canvas, RoguelikeGameController game, Action switched)
    {
        (this.canvas, this.game, this.switched) = (canvas, game, switched);
        BossTrial.LoadSelection();
        Root = canvas.Backdrop("TrialPanel", .82f);
        Root.Get<Image>()!.IsTarget = true;
        content = new SceneObject("Content", Root.Transform).Add<Box>().Place(Centre, Centre, default, new(1840, 1080));
        heading = content.Label("Heading", "BOSS TRIAL", TextRole.Heading, 40, Centre, new(0, 490), 900, UiFactory.Chalk);
        content.TrialPlate("Back", "BACK", new(-700, 490), 300, () => OpenTrials(false));
        trialOnly.Add(content.TrialPlate("Start", "START", new(700, 490), 300, StartTrial, Surface.Primary).Owner);
        matchOnly.Add(content.TrialPlate("PvpHost", "HOST", new(470, 490), 260, () => StartPvp(host: true), Surface.Primary).Owner);
        matchOnly.Add(content.TrialPlate("PvpJoin", "JOIN", new(750, 490), 260, () => StartPvp(host: false), Surface.Primary).Owner);
        trialOnly.AddRange([Row("BOSS", 400), Row("FAMILY AUL", 308)]);
        Row("UPGRADES", 215);
        bosses = [.. Enumerable.Range(0, BossTrial.BossIds.Count).Select(boss => content.TrialPlate(
            $"Boss{boss}", BossTrial.BossName(boss), new(316 * boss - 560, 400), 300, () => Choose(() => BossTrial.SelectedBoss = boss)))];
        villages = [.. VillageNames.Select((name, level) => content.TrialPlate(
            $"Aul{level}", name, new(216 * level - 610, 308), 200, () => Choose(() => BossTrial.SelectedAul = level)))];
        trialOnly.AddRange(PresetNames.Select((name, preset) => content.TrialPlate(
            $"Fill{preset}", name, new(216 * preset + 90, 308), 200,
            () => SetTrial(BossTrial.SelectedBoss, BossTrial.SelectedAul, preset < BossTrial.PresetIds.Count ? BossTrial.Preset(preset) : []))
            .Owner));
        trialOnly.AddRange(bosses.Concat(villages).Select(static plate => plate.Owner));
        picker = new(content, game);
        Root.Owner.SetActive(false);

        void Choose(Action change)
        {
            change();
            Refresh();
        }
    }

    public static bool IsOpen { get; private set; }

    public Box Root { get; }

    /// <summary>For the next scene, which begins without it.</summary>
    public static void Forget() => IsOpen = false;

    public void OpenTrials(bool open)
    {
        if (!open && picker.ForMatch)
        {
            PvpMatch.SavePicks(HeroClasses.Selected);
            game.LeavePvp();
        }
        picker.ForMatch = false;
        IsOpen = open && game.State == RunState.Title;
        switched();
    }

    public void OpenPvp()
    {
        if (game.State != RunState.Title || IsOpen) return;
        picker.OpenForMatch();
        IsOpen = true;
        switched();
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

    /// <summary>It belongs to the title.</summary>
    public void Follow(RunState state)
    {
        IsOpen &= state == RunState.Title;
        Root.Owner.SetActive(IsOpen);
        Refresh();
    }

    /// <summary>The search for a rival goes on while one still chooses. Every frame.</summary>
    public void RefreshSearch()
    {
        if (IsOpen) picker.RefreshSearch();
    }

    private void StartPvp(bool host)
    {
        Log.Info($"[PvP] {(host ? "host" : "join")} with {HeroClasses.Selected} {BossTrial.Describe(PvpMatch.Picks)}");
        game.StartPvp(host);
    }

    private SceneObject Row(string name, float y) =>
        content.Label("Row", name, TextRole.Caption, 26, Centre, new(-725, y), 190, UiFactory.Chalk, TextAlignment.Right).BestFit(16).Owner;

    private void Refresh()
    {
        if (!Root.Owner.Active) return;
        content.Scale = new(MathF.Min(1, canvas.Size.X / PageWidth));
        foreach (var part in trialOnly) part.SetActive(!picker.ForMatch);
        foreach (var part in matchOnly) part.SetActive(picker.ForMatch);
        LocalizedText.Set(heading, picker.ForMatch ? "PVP LOADOUT" : "BOSS TRIAL");
        bosses.Mark(BossTrial.SelectedBoss);
        villages.Mark(BossTrial.SelectedAul);
        picker.Refresh();
    }
}
