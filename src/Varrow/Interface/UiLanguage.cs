namespace Varrow.Interface;

/// <summary>The languages of the interface, in the order in which players choose among them. <see cref="UiLanguages"/> has a row for each.</summary>
public enum UiLanguage
{
    English, Russian, Chechen,
}
