namespace Varrow.Presentation;

public enum UiLanguage
{
    English, Russian, Chechen,
}
