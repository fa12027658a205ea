namespace Varrow.Interface;

/// <summary>The languages of the interface. A language's code is also its key in the translation catalogues.</summary>
public enum UiLanguage
{
    [Spoken("en", "English")] English,
    [Spoken("ru", "Русский")] Russian,
    [Spoken("ce", "Нохчийн")] Chechen,
}
