using Content.Localization;

namespace Varrow.Presentation;

/// <summary>The language of the interface, and the texts that both games share.</summary>
public static class UiLocalization
{
    public const string PreferenceKey = "ui.language";

    private static readonly string[] Codes = ["en", "ru", "ce"];

    /// <summary>Names that the games write in several ways.</summary>
    private static readonly Dictionary<string, string> Names = new()
    {
        ["Zevrin"] = "ZEVRIN", ["Шатой"] = "Shatoy", ["Ведучи"] = "Veduchi", ["Итум-Кали"] = "Itum-Kali",
        ["Нохч-Келой"] = "Nohch Keloy", ["Кезеной-Ам"] = "Kezenoy Am",
    };

    private static TranslationCatalog? russian, chechen;
    private static UiLanguage? language;

    /// <summary>Told after another language was chosen.</summary>
    public static event Action? Changed;

    public static UiLanguage Language => language ??= ResolveLanguage(
        Preferences.GetString(PreferenceKey), Platform.Current.Languages is ["ru", ..]);

    /// <summary>What the player chose, else what his device speaks.</summary>
    public static UiLanguage ResolveLanguage(string saved, bool russianSystem) => saved switch
    {
        "ce" => UiLanguage.Chechen,
        "ru" => UiLanguage.Russian,
        "en" => UiLanguage.English,
        _ => russianSystem ? UiLanguage.Russian : UiLanguage.English,
    };

    public static void Select(UiLanguage selected)
    {
        if (!Enum.IsDefined(selected)) throw new ArgumentOutOfRangeException(nameof(selected));
        var before = Language;
        Preferences.SetString(PreferenceKey, Codes[(int)selected]);
        Preferences.Save();
        if (before == selected) return;
        language = selected;
        Changed?.Invoke();
    }

    /// <summary>An English text in the language of the interface.</summary>
    public static string Text(string? english)
    {
        if (string.IsNullOrEmpty(english)) return "";
        var core = english.Trim();
        if (Names.TryGetValue(core, out var name)) english = english.Replace(core, name);
        if (Language == UiLanguage.English) return english;
        if (russian is null) Load();
        return (Language == UiLanguage.Chechen ? chechen! : russian!).Translate(english);
    }

    /// <summary>As at the start: preference and catalogues are read anew, and nobody listens.</summary>
    public static void Reset() => (russian, chechen, language, Changed) = (null, null, null, null);

    private static void Load()
    {
        var shared = Catalogues.Read("UI") ?? throw new InvalidOperationException("Missing UI translation catalog.");
        List<TranslationCatalog.Entry> entries = [.. TranslationCatalog.File.Read(shared).Entries];
        foreach (var more in (ReadOnlySpan<string>)["RankedUI", "BattleUI"])
            if (Catalogues.Read(more) is { } texts) entries.AddRange(TranslationCatalog.File.Read(texts).Entries);
        chechen = new(entries, static entry => entry.Ce);
        russian = new(entries);
    }
}
