using Application.Commands;
using Application.Game.Scenes;

namespace Battlefield.Match.Shell;

/// <summary>Changes scenes. Which scene stands behind each fixed route is told at the start; an empty name leads nowhere.</summary>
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

    /// <summary>Loads a scene at the end of the frame, if there is one of that name.</summary>
    internal static CommandResult Open(string? scene)
    {
        if (string.IsNullOrWhiteSpace(scene) || !Game.Knows(scene)) return CommandResult.Failure(CommandResultCode.NotFound, "");
        Game.Load(scene);
        return CommandResult.Success();
    }
}
