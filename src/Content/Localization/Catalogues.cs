namespace Content.Localization;

/// <summary>The texts of the games in all their languages.</summary>
public static class Catalogues
{
    /// <summary>Names of the catalogues. Each text is in only one of them; if two templates fit a text, the earlier one is taken.</summary>
    public static readonly string[] Names = ["UI", "RankedUI", "BattleUI", "Roguelike"];

    /// <summary>Returns a catalogue's JSON, or null if there is none of that name.</summary>
    public static string? Read(string name)
    {
        using var stream = typeof(Catalogues).Assembly.GetManifestResourceStream($"Localization/{name}.json");
        if (stream is null) return null;
        using StreamReader reader = new(stream);
        return reader.ReadToEnd();
    }
}
