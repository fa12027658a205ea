namespace Application.Game.Scenes;

public enum SceneRouteKind
{
    MainMenu = 1,
    Game = 2,
    Upgrades = 3,

    /// <summary>Any other scene, by its name.</summary>
    Named = 4,
}
