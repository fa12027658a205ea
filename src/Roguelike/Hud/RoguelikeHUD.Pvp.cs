/*
 * Covers a match between heroes from the loadout to the result. OpenPvp reuses the trial panel
 * with trialPvp set, and that flag decides which picks, plan and controls the panel works with.
 * StartPvp hands over to the game. During the match RefreshPvpPlaque shows the clock and the wait
 * after a fall, and ShowPvpResult turns the game-over screen into a verdict.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>A match between heroes: what one takes along, its clock, and who won.</summary>
public sealed partial class RoguelikeHUD
{
    /// <summary>
    /// Parts of the shared panel that belong to one mode. SwitchTrialMode shows one list and hides
    /// the other, so a new control has to be entered in the right one.
    /// </summary>
    private readonly List<SceneObject> trialOnly = [], pvpOnly = [];
    private Label pvpBudget = null!;
    private string shownPvpStatus = "";
    /// <summary>
    /// When the own hero fell, or -1 while it stands.
    /// </summary>
    private float pvpFellAt = -1;
    private bool trialPvp;

    /// <summary>
    /// Shared panel code goes through this property, so that a match and a trial keep separate
    /// picks.
    /// </summary>
    private Dictionary<string, int> TrialPicks => trialPvp ? PvpMatch.Picks : BossTrial.SelectedPicks;

    /// <summary>The same panel as a trial's: every pick takes a place of its rarity, and there are only so many.</summary>
    public void OpenPvp()
    {
        // Opens from the title alone, and not over a trial panel that is already open.
        if (game.State != RunState.Title || TrialsOpen) return;
        (trialTab, trialInspected, trialPvp, TrialsOpen) = (0, null, true, true);
        PvpMatch.LoadPicks(HeroClasses.Selected);
        Log.Info($"[PvP] loadout picker opened: {HeroClasses.Selected} {BossTrial.Describe(PvpMatch.Picks)}");
        // The run state is the same as before, but TrialsOpen is not. Running the handler again
        // lets the screen follow it.
        HandleStateChanged(game.State);
    }

    public void StartPvp(bool host)
    {
        Log.Info($"[PvP] {(host ? "host" : "join")} with {HeroClasses.Selected} {BossTrial.Describe(PvpMatch.Picks)}");
        game.StartPvp(host);
    }

    private void BuildPvpPlate(Box corner)
    {
        var plate = corner.Plate("Pvp", Surface.Card, BottomLeft, BottomLeft, new(24, 152), new(300, 68), 1.6f);
        var key = plate.Box.Key("P", LeftMiddle, 20, 0, 40);
        NamePvp(plate.Box.Label("Label", "", TextRole.Caption, 24, LeftMiddle, new(20 + key + 16, 0), 200, alignment: TextAlignment.Left));
        titleButtons.Add(plate.Tappable(OpenPvp));
    }

    /// <summary>It is called so in every language.</summary>
    private void NamePvp(Label label) => LocalizedText.SetLiteral(label, "PVP");

    private void BuildPvpControls()
    {
        pvpOnly.Add(TrialPlate("PvpHost", "HOST", 470, 490, 260, () => StartPvp(host: true), Surface.Primary).Owner);
        pvpOnly.Add(TrialPlate("PvpJoin", "JOIN", 750, 490, 260, () => StartPvp(host: false), Surface.Primary).Owner);
        pvpBudget = Words(trialContent, "Budget", TextRole.Caption, 30, TextAlignment.Centre, 18, UiFactory.Chalk);
        pvpBudget.Box.Place(Centre, Centre, new(0, 354), new(1600, 70));
        pvpOnly.Add(pvpBudget.Owner);
    }

    private void SwitchTrialMode()
    {
        foreach (var part in trialOnly) part.SetActive(!trialPvp);
        foreach (var part in pvpOnly) part.SetActive(trialPvp);
        LocalizedText.Set(trialHeading, trialPvp ? "PVP LOADOUT" : "BOSS TRIAL");
        LocalizedText.Set(trialTabPlates[^1].Owner.GetInChildren<Label>()!, trialPvp ? "OTHER" : TrialTabNames[^1]);
    }

    private List<BoonDefinition> TrialPlan(IReadOnlyDictionary<string, int> picks, List<string> added) =>
        trialPvp ? PvpMatch.Plan(picks, HeroClasses.Selected, added) : BossTrial.Plan(picks, added);

    /// <summary>
    /// Tries the count on a copy, so the real picks stay as they are. The count replaces the old
    /// one and is not added to it.
    /// </summary>
    private bool FitsBudget(string boon, int count) =>
        PvpRules.WithinBudget(PvpMatch.Rarities(TrialPlan(new Dictionary<string, int>(TrialPicks) { [boon] = count }, [])));

    private void ShowBudget(IReadOnlyList<BoonDefinition> plan)
    {
        var spent = PvpRules.Spent(PvpMatch.Rarities(plan));
        // Reversed, so the rarity with the highest enum value comes first.
        var parts = Enum.GetValues<BoonRarity>().Reverse().Select(rarity =>
        {
            var info = RarityInfo.Of(rarity);
            var (used, budget) = (spent[(int)rarity], PvpRules.Budget[(int)rarity]);
            return $"<color=#{Hex(Colour.Mix(info.Accent, UiFactory.Chalk, .45f))}>{UiLocalization.Text(info.Label)}  {used}/{budget}</color>";
        });
        // Set literally because the rarity names were translated while the parts were put
        // together.
        LocalizedText.SetLiteral(pvpBudget, string.Join("     ", parts));
    }

    /// <summary>The search for a rival goes on while one still chooses.</summary>
    private void UpdatePvpPicker()
    {
        // The panel is redrawn when the status differs from the one last shown, not at each call.
        if (trialPvp && TrialsOpen && game.CoopStatus != shownPvpStatus) RefreshTrials();
    }

    private void RefreshPvpPlaque(PvpMatch match, bool fallen)
    {
        // Rounded up, so the clock does not read 0:00 while time is left. 75.2 seconds become 76
        // and show as 1:16.
        var left = (int)MathF.Ceiling(match.SecondsLeft);
        var live = match.Stage == PvpMatch.Phase.Live;
        if (live) LocalizedText.SetLiteral(waveText, $"{left / 60}:{left % 60:00}");
        else NamePvp(waveText);
        LocalizedText.Set(enemiesText, live ? $"First to {PvpMatch.KillTarget} kills" : match.Stage == PvpMatch.Phase.Waiting ? "Waiting for a rival..." : "");
        // Keeps the moment of the first call after a fall. Taking the time anew at each call would
        // stop the countdown from ever advancing.
        pvpFellAt = !fallen ? -1 : pvpFellAt < 0 ? Clock.Now : pvpFellAt;
        if (!fallen) return;
        LocalizedText.Set(fallenTitle, "You have fallen");
        // Never counts below 1. With a wait of 5 seconds and a fall at 100, the time 102.3 leaves
        // 2.7 and shows 3.
        LocalizedText.Set(fallenHint, $"You rise in {MathF.Max(1, MathF.Ceiling(pvpFellAt + PvpRules.RespawnSeconds - Clock.Now))}...");
    }

    private void ShowPvpResult(PvpMatch match)
    {
        // The network colour serves as the seat number. Without a hero or its network part, seat 0
        // is assumed.
        var own = game.Hero != null && game.Hero.Get<HeroNetwork>() is { } net ? net.Colour : 0;
        var (winner, won) = (match.WinnerSeat, match.WinnerSeat == own);
        LocalizedText.Set(gameOverHeading, winner < 0 ? "DRAW" : won ? "VICTORY" : $"{PvpMatch.Mark(winner)} WINS");
        gameOverHeading.Colour = won ? UiFactory.Moss : UiFactory.Blood;
        foreach (var part in gameOverRunOnly) part.SetActive(false);
        if (gameOverTable != null) gameOverTable.Box.Place(Centre, Centre, new(0, -20), gameOverTable.Box.Extra);
        // Takes the label out of the device hints. Otherwise the next change between keys and pad
        // would overwrite the text set below.
        hintsByDevice.RemoveAll(hint => hint.Label == gameOverAgain);
        LocalizedText.Set(gameOverAgain, Touch ? "TAP FOR THE TITLE" : "PRESS R FOR THE TITLE");
        Log.Info($"[PvP] result screen: {(winner < 0 ? "draw" : PvpMatch.Mark(winner) + " wins")}, own seat {PvpMatch.Mark(own)}");
    }
}
