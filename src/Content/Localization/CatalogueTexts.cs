namespace Content.Localization;

/// <summary>
/// The words of the game as JSON. Each entry has its English text and what that is in Russian and Chechen; blank shows English.
/// Entries with placeholders are tried in their order, so narrow ones stand before wide ones.
/// </summary>
public static class CatalogueTexts
{
    /// <summary>All that a run, its menus and the home village say.</summary>
    public static string Roguelike => Read("Roguelike");

    /// <summary>What all games share.</summary>
    public static string Shared => Read("UI");

    private static string Read(string name)
    {
        using var stream = typeof(CatalogueTexts).Assembly.GetManifestResourceStream($"Localization/{name}.json")
            ?? throw new FileNotFoundException($"The catalogue {name} isn't part of the program.");
        using StreamReader reader = new(stream);
        return reader.ReadToEnd();
    }
}
