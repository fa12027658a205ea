using Application.Commands;
using Application.Game.Scenes;

namespace Battlefield.Match.Shell;

/// <summary>Changes scenes. The scene behind each fixed route is given at the start; a route with an empty name is refused.</summary>
public sealed class EngineSceneNavigationPort(string? mainMenu, string? game, string? upgrades) : ISceneNavigationPort
{
    public CommandResult Navigate(SceneRoute route) => Open(route.Kind switch
    {
        SceneRouteKind.MainMenu => mainMenu,
        SceneRouteKind.Game => game,
        SceneRouteKind.Upgrades => upgrades,
        SceneRouteKind.Named => route.SceneName,
        _ => null,
    });

    public CommandResult RestartCurrentScene() => Open(Game.Scene.Name);

    /// <summary>Loads a scene at the end of the frame, if there is one with that name.</summary>
    internal static CommandResult Open(string? scene)
    {
        if (string.IsNullOrWhiteSpace(scene) || !Game.HasScene(scene)) return CommandResult.Failure(CommandResultCode.NotFound, "");
        Game.Load(scene);
        return CommandResult.Success();
    }
}
