namespace Content.Localization;

/// <summary>The texts of the games in all their languages.</summary>
public static class Catalogues
{
    /// <summary>Every text stands in one of them only. Where two templates fit, the earlier one is taken.</summary>
    public static readonly string[] Names = ["UI", "RankedUI", "BattleUI", "Roguelike"];

    /// <summary>One of the catalogues as it is written, or none of that name.</summary>
    public static string? Read(string name)
    {
        using var stream = typeof(Catalogues).Assembly.GetManifestResourceStream($"Localization/{name}.json");
        if (stream is null) return null;
        using StreamReader reader = new(stream);
        return reader.ReadToEnd();
    }
}
