namespace Battlefield.Casting;

/// <summary>The battles that can be opened by name.</summary>
public static class BattleScenes
{
    /// <summary>In the order of the campaign.</summary>
    public static IReadOnlyList<string> Names { get; } = ["Tutorial", "Shatoy", "Veduchi", "ItumKali", "NohchKeloy", "KezenoyAm"];

    /// <summary>The proper spelling of a battle that somebody typed; null when there is none.</summary>
    public static string? Match(string typed) =>
        Names.FirstOrDefault(name => name.Equals(typed, StringComparison.OrdinalIgnoreCase));

    /// <summary>Makes every battle known to the game by its name.</summary>
    public static void Register()
    {
        foreach (var name in Names) Game.Register(name, Build);
    }

    private static void Build(Scene scene)
    {
        var view = scene.Add("Main Camera");
        view.Tag = Camera.MainTag;
        view.Add<Camera>();
    }
}
