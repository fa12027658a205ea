using Engine.Canvas;
using Engine.Input;

namespace Harness.Roguelike;

/// <summary>Sets the language of a run, switches through others on the title screen, and logs what wasn't translated.</summary>
internal sealed class LanguageChecks(RunDriver driver)
{
    private const string Unprintable = "Ӏ☃";

    public void Choose()
    {
        if (UiLanguages.WithCode(Switches.Language.Word) is { } language) UiLocalization.Select(language);
    }

    public IEnumerator<Wait> Cycle()
    {
        var steps = Switches.LanguageCycle.Whole ?? 0;
        if (steps < 1) yield break;
        var reference = Subtitle();
        for (var i = 0; i < steps; i++)
        {
            var previousCode = UiLocalization.Language.Code();
            MenuKeys.CycleLanguage();
            yield return Wait.For(InterfaceChecks.WaitForPanels());
            var (newCode, subtitle) = (UiLocalization.Language.Code(), Subtitle());
            driver.LogEvent(
                $"language cycle: {previousCode} -> {newCode}, huds {Find.All<RoguelikeHUD>().Length}, "
                + $"same label {reference != null && reference == subtitle}, subtitle '{(subtitle != null ? subtitle.Text : "")}'");
            yield return Wait.For(driver.Interface.Shoot($"title-{newCode}"));
        }
    }

    /// <summary>Logs the English texts that were shown for lack of a translation, and checks that the font has every letter.</summary>
    public void CheckTranslations()
    {
        var code = UiLocalization.Language.Code();
        if (code == "en")
        {
            driver.LogEvent("i18n self-check [en]: source language -> OK");
            return;
        }
        // Texts that another language lacked earlier in the run are no fault of this one.
        var missing = UiLocalization.Untranslated.ToArray().Where(static text => UiLocalization.Text(text) == text)
            .Order(StringComparer.Ordinal).ToList();
        driver.LogEvent($"i18n self-check [{code}]: {missing.Count} untranslated -> {Verdicts.Of(missing.Count == 0)}");
        foreach (var text in missing) driver.LogEvent($"  untranslated: {text}");
        var allLetters = string.Concat(UiLocalization.Entries.Select(entry => entry.In(code))).Replace("\n", "").Replace("\r", "");
        if (Subtitle(includeHidden: true).OrNull() is not { } label)
        {
            if (Platform.Current.HasGraphics) driver.LogEvent("i18n glyph check: no typeface found -> FAIL");
            return;
        }
        var font = label.Style.Font;
        string missingLetters = new([.. allLetters.Select(KeyCaps.OfPad).Distinct().Where(letter => !Has(letter))]),
            missingControls = new([.. Unprintable.Where(letter => !Has(letter))]);
        var isControlDetected = missingControls == Unprintable[1..];
        driver.LogEvent(
            $"i18n glyph check [{code}]: {allLetters.Length} catalogue chars vs {font.Name}, "
            + $"control {(isControlDetected ? "detected" : "MISSED")} -> "
            + (isControlDetected && missingLetters.Length == 0 ? "OK" : $"FAIL{(missingLetters.Length > 0 ? $" missing {missingLetters}" : "")}"));

        bool Has(char letter) => font.Has(letter) || font.Fallbacks.Any(other => other.Has(letter));
    }

    private static Label? Subtitle(bool includeHidden = false)
    {
        var hud = Find.First<RoguelikeHUD>();
        return hud == null ? null : Array.Find(hud.Owner.GetAllInChildren<Label>(includeHidden), static label => label.Name == "Subtitle");
    }
}
