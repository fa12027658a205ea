using Content.Localization;
using Varrow.Presentation;

namespace Roguelike.Hud;

/// <summary>Every text of the roguelike is written in English and translated when it is shown.</summary>
public static class RoguelikeText
{
    private static readonly HashSet<string> Missing = [];
    private static TranslationCatalog? russian, chechen;

    public static IReadOnlyList<TranslationCatalog.Entry> Entries { get; private set; } = [];

    /// <summary>The English texts that had no translation when they were to be shown in another language.</summary>
    public static IReadOnlySet<string> Untranslated => Missing;

    public static void Load()
    {
        if (Catalogues.Read("Roguelike") is not { } catalogue)
        {
            Log.Error("[RoguelikeText] no catalogue on the UI skin");
            return;
        }
        Entries = TranslationCatalog.File.Read(catalogue).Entries;
        russian = new(Entries);
        chechen = new(Entries, static entry => entry.Ce);
    }

    /// <summary>Marks a text that is translated later, where it is shown.</summary>
    public static string N(string english) => english;

    public static string T(string? english)
    {
        if (string.IsNullOrEmpty(english)) return "";
        if (UiLocalization.Language == UiLanguage.English) return english;
        var catalogue = UiLocalization.Language == UiLanguage.Chechen ? chechen : russian;
        var text = catalogue?.Translate(english) ?? english;
        if (text == english) text = UiLocalization.Text(english);
        if (text == english && HasLetter(english)) Missing.Add(english);
        return text;
    }

    public static bool HasLetter(string text) => text.Any(char.IsLetter);
}
