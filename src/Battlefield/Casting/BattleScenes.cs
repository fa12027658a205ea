namespace Battlefield.Casting;

/// <summary>The battles that can be opened by name.</summary>
public static class BattleScenes
{
    /// <summary>In the order of the campaign.</summary>
    public static IReadOnlyList<string> Names { get; } = ["Tutorial", "Shatoy", "Veduchi", "ItumKali", "NohchKeloy", "KezenoyAm"];

    /// <summary>The proper spelling of a battle that somebody typed; null when there is none.</summary>
    public static string? Match(string typed) =>
        Names.FirstOrDefault(name => name.Equals(typed, StringComparison.OrdinalIgnoreCase));
}
