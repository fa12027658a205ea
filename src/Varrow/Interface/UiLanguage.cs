namespace Varrow.Interface;

/// <summary>The languages of the interface. A language's code is also its key in the translation catalogues.</summary>
public enum UiLanguage
{
    [Language("en", "English")] English,
    [Language("ru", "Русский")] Russian,
    [Language("ce", "Нохчийн")] Chechen,
}
