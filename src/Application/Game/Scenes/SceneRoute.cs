namespace Application.Game.Scenes;

/// <summary>The destination of a change of scene. The navigation decides which scene a fixed route leads to.</summary>
public readonly record struct SceneRoute
{
    private readonly string? sceneName;

    private SceneRoute(SceneRouteKind kind, string sceneName) => (Kind, this.sceneName) = (kind, sceneName);

    public static SceneRoute MainMenu { get; } = new(SceneRouteKind.MainMenu, "");

    public static SceneRoute Game { get; } = new(SceneRouteKind.Game, "");

    public static SceneRoute Upgrades { get; } = new(SceneRouteKind.Upgrades, "");

    public SceneRouteKind Kind { get; }

    public string SceneName => sceneName ?? "";

    public bool IsValid => Kind switch
    {
        SceneRouteKind.MainMenu or SceneRouteKind.Game or SceneRouteKind.Upgrades => true,
        SceneRouteKind.Named => !string.IsNullOrWhiteSpace(sceneName),
        _ => false,
    };

    public static SceneRoute Named(string sceneName) =>
        string.IsNullOrWhiteSpace(sceneName)
            ? throw new ArgumentException("Scene name is required.", nameof(sceneName))
            : new(SceneRouteKind.Named, sceneName);

    public override int GetHashCode() => StringComparer.Ordinal.GetHashCode(SceneName) ^ ((int)Kind * 397);

    public override string ToString() => Kind == SceneRouteKind.Named ? SceneName : Kind.ToString();
}

public enum SceneRouteKind
{
    MainMenu = 1,
    Game = 2,
    Upgrades = 3,

    /// <summary>Any other scene, by its name.</summary>
    Named = 4,
}
