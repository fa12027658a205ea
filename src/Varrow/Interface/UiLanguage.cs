namespace Varrow.Interface;

/// <summary>The languages of the interface. A row's code is also its column in the catalogues.</summary>
public enum UiLanguage
{
    [Spoken("en", "English")] English,
    [Spoken("ru", "Русский")] Russian,
    [Spoken("ce", "Нохчийн")] Chechen,
}
