using Engine.Canvas;

namespace Harness.Roguelike;

/// <summary>
/// Opens the boss trial as a player does, checks its panel in every language, and starts it for the bot to fight. The player's own
/// village must stay as it was before, during and after the fight.
/// </summary>
internal sealed class TrialScenario(RunDriver driver)
{
    private static readonly (UiLanguage Language, int? Tab)[] Tour =
    [
        (UiLanguage.English, null), (UiLanguage.Chechen, null), (UiLanguage.Russian, null), (UiLanguage.Russian, 0), (UiLanguage.Russian, 1),
        (UiLanguage.Russian, 2), (UiLanguage.Russian, 3),
    ];

    private static string Knob => Switches.Trial.Text;

    private static string Stored => Preferences.GetString(MetaSave.Key);

    public static bool IsWanted => Knob.Length > 0;

    public static string? FindError(string text) => Parse(text) is null
        ? $"this is no BOSS[,BOONS[,VILLAGE]]. Bosses: {string.Join(", ", BossTrial.BossIds)}; boons: {string.Join(", ", BossTrial.PresetIds)} or "
            + $"BOON:COUNT+...; villages: {string.Join(", ", BossTrial.AulIds)}."
        : null;

    /// <summary>
    /// Reads the settings of a trial: a boss, a preset of boons or BOON:COUNT+BOON:COUNT, and how grown the village is. Returns null if
    /// they are wrong.
    /// </summary>
    public static (int Boss, int Aul, Dictionary<string, int> Picks)? Parse(string text)
    {
        var parts = text.ToLowerInvariant().Split(',', StringSplitOptions.TrimEntries);
        var boss = IndexOf(BossTrial.BossIds, parts[0]);
        var aul = parts.Length > 2 ? IndexOf(BossTrial.AulIds, parts[2]) : 0;
        if (boss < 0 || aul < 0) return null;
        var chosen = parts.Length > 1 ? parts[1] : "none";
        var preset = IndexOf(BossTrial.PresetIds, chosen);
        return (boss, aul, preset >= 0 ? BossTrial.Preset(preset) : BossTrial.Parse(chosen.Replace('+', ',')));

        static int IndexOf(IReadOnlyList<string> ids, string id)
        {
            for (var i = 0; i < ids.Count; i++)
                if (ids[i] == id) return i;
            return -1;
        }
    }

    /// <summary>Leads from the title screen into the fight.</summary>
    public IEnumerator<Wait> Start()
    {
        var game = driver.Controller!;
        if (Parse(Knob) is not var (boss, aul, picks))
        {
            driver.LogEvent($"trial knob '{Knob}' not understood -> FAIL");
            game.StartRun();
            yield break;
        }
        var (savedVillage, currentVillage) = (Stored, MetaSave.Current.ToJson());
        if (Platform.Current.HasGraphics)
        {
            var hud = Find.First<RoguelikeHUD>()!;
            yield return Wait.For(TryGesture(hud));
            hud.Trials.SetTrial(boss, aul, picks);
            if (picks.Count > 0) hud.Trials.Inspect(picks.Keys.Last());
            yield return Wait.For(LookOver(hud));
            hud.Trials.StartTrial();
        }
        else BossTrial.Begin(game, boss, picks, aul);
        yield return Wait.Frame;
        Verify(aul, picks, savedVillage);
        driver.Run(CheckRestored(savedVillage, currentVillage));
    }

    /// <summary>Tests that two hidden places on the logo open the trial, but only in the right order.</summary>
    private IEnumerator<Wait> TryGesture(RoguelikeHUD hud)
    {
        Image[] areas =
            [.. hud.Owner.GetAllInChildren<Image>(includeInactive: true).Where(static image => image.Name is "TrialFirst" or "TrialSecond")];
        foreach (var area in areas) area.Colour = new(1, 0, 0, .45f);
        yield return Wait.Frame;
        driver.Pictures.Shoot("secret areas");
        yield return Wait.Frame;
        foreach (var area in areas) area.Colour = Colour.Clear;
        Tap("TrialSecond");
        Tap("TrialFirst");
        var staysShut = !TrialPanel.IsOpen;
        Tap("TrialFirst");
        Tap("TrialSecond");
        var isCorrect = staysShut && areas.Length == 2 && TrialPanel.IsOpen && driver.Controller!.State == RunState.Title;
        driver.LogEvent(
            $"trial check: secret areas {areas.Length}, wrong order stays shut {staysShut}, first and second opens {TrialPanel.IsOpen}, "
            + $"state {driver.Controller!.State} -> {Verdicts.Of(isCorrect)}");
        if (!TrialPanel.IsOpen) hud.Trials.OpenTrials(true);

        void Tap(string name) => Array.Find(areas, area => area.Name == name).OrNull()?.Get<Button>().OrNull()?.Click();
    }

    private IEnumerator<Wait> LookOver(RoguelikeHUD hud)
    {
        var usual = UiLocalization.Language;
        foreach (var (language, tab) in Tour)
        {
            UiLocalization.Select(language);
            if (tab is { } number) Array.Find(hud.Owner.GetAllInChildren<Button>(), button => button.Name == $"Tab{number}").OrNull()?.Click();
            yield return Wait.Frames(3);
            driver.Interface.CheckTexts("trials");
            driver.Pictures.Shoot($"trials {language} page {tab?.ToString() ?? "inspected"}");
            yield return Wait.Frame;
        }
        UiLocalization.Select(usual);
        yield return Wait.Frame;
    }

    private void Verify(int aul, Dictionary<string, int> picks, string stored)
    {
        string[] expected = [.. BossTrial.Plan(picks, []).Select(static boon => boon.Id)];
        string[] owned = [.. BoonInventory.For(driver.Hero.Owner).Claimed.Select(static boon => boon.Id)];
        var village = MetaSave.Current.Describe();
        driver.LogEvent(
            $"trial check: started {driver.Controller!.State}, owned [{string.Join(',', owned)}] "
            + $"{(owned.SequenceEqual(expected) ? "OK" : $"FAIL expected {string.Join(',', expected)}")}; "
            + $"aul {Verdicts.Of(village == BossTrial.AulPreset(aul).Describe())} ({village}); "
            + $"saved aul untouched {Verdicts.Of(Stored == stored)}");
    }

    private IEnumerator<Wait> CheckRestored(string stored, string current)
    {
        var game = driver.Controller;
        while (game != null && !game.IsGameOver) yield return Wait.Frame;
        yield return Wait.Frame;
        var (unchanged, restored) = (Stored == stored, MetaSave.Current.ToJson() == current);
        driver.LogEvent(
            $"trial check: after the fight saved aul unchanged {unchanged}, in-memory aul restored {restored}, "
            + $"best wave {(game != null ? game.BestWave : -1)} -> {Verdicts.Of(unchanged && restored)}");
    }
}
