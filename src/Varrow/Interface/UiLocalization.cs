using System.Globalization;
using Content.Localization;

namespace Varrow.Interface;

/// <summary>The language of the interface. Every text is written in English and translated when it is shown.</summary>
public static class UiLocalization
{
    public const string PreferenceKey = "ui.language";

    /// <summary>Names that the games write in several ways, and how they are shown.</summary>
    private static readonly Dictionary<string, string> Names = new()
    {
        ["Zevrin"] = "ZEVRIN", ["Шатой"] = "Shatoy", ["Ведучи"] = "Veduchi", ["Итум-Кали"] = "Itum-Kali",
        ["Нохч-Келой"] = "Nohch Keloy", ["Кезеной-Ам"] = "Kezenoy Am",
    };

    private static readonly Dictionary<UiLanguage, TranslationCatalog> Translations = [];
    private static readonly HashSet<string> Missing = [];
    private static TranslationCatalog.Entry[]? entries;
    private static UiLanguage? language;

    /// <summary>Raised after the language has changed and all visible texts are translated.</summary>
    public static event Action? Changed;

    /// <summary>Raised for the texts themselves before <see cref="Changed"/>, so that other code measures them in the new language.</summary>
    internal static event Action? Rewriting;

    public static UiLanguage Language => language ??= ResolveLanguage(
        Preferences.GetString(PreferenceKey), Platform.Current.Languages is ["ru", ..]);

    /// <summary>How numbers that aren't part of a translated text are written.</summary>
    public static NumberFormatInfo Numbers => Language.Numbers();

    /// <summary>The entries of all catalogues of both games.</summary>
    public static IReadOnlyList<TranslationCatalog.Entry> Entries =>
        entries ??= [.. Catalogues.Names.SelectMany(static name => TranslationCatalog.File.Read(Catalogues.Read(name)!).Entries)];

    /// <summary>English texts that had no translation when they were to be shown in another language.</summary>
    public static IReadOnlySet<string> Untranslated => Missing;

    /// <summary>Returns the language that the player has chosen, or else that of his device.</summary>
    public static UiLanguage ResolveLanguage(string saved, bool russianSystem) =>
        UiLanguages.WithCode(saved) ?? (russianSystem ? UiLanguage.Russian : UiLanguage.English);

    public static void Select(UiLanguage selected)
    {
        if (!Enum.IsDefined(selected)) throw new ArgumentOutOfRangeException(nameof(selected));
        var before = Language;
        Preferences.SetString(PreferenceKey, selected.Code());
        Preferences.Save();
        if (before == selected) return;
        language = selected;
        Rewriting?.Invoke();
        Changed?.Invoke();
    }

    /// <summary>Translates an English text into the language of the interface.</summary>
    public static string Text(string? english)
    {
        if (string.IsNullOrEmpty(english)) return "";
        var trimmed = english.Trim();
        if (Names.TryGetValue(trimmed, out var name)) english = english.Replace(trimmed, name);
        if (Language == UiLanguage.English) return english;
        if (!Translations.TryGetValue(Language, out var catalog)) Translations[Language] = catalog = new(Entries, Language);
        var text = catalog.Translate(english);
        if (text == english && english.Any(char.IsLetter)) Missing.Add(english);
        return text;
    }

    /// <summary>Forgets the language, the catalogues and all listeners, as at the start of the program.</summary>
    public static void Reset()
    {
        Translations.Clear();
        (entries, language, Changed, Rewriting) = (null, null, null, null);
    }
}
