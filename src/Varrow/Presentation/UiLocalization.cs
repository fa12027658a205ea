using Content.Localization;

namespace Varrow.Presentation;

/// <summary>The language of the interface, and the texts that both games share.</summary>
public static class UiLocalization
{
    public const string PreferenceKey = "ui.language";

    private static readonly string[] Codes = ["en", "ru", "ce"];

    private static TranslationCatalog? russian, chechen;
    private static UiLanguage? language;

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
        if (string.IsNullOrEmpty(english) || Language == UiLanguage.English) return english ?? "";
        if (russian is null)
        {
            var entries = TranslationCatalog.File.Read(Catalogues.Read("UI")).Entries;
            russian = new(entries);
            chechen = new(entries, static entry => entry.Ce);
        }
        return (Language == UiLanguage.Chechen ? chechen! : russian).Translate(english);
    }
}
