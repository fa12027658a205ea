using Application.Commands;

namespace Application.Game.Scenes;

public interface ISceneNavigationPort
{
    CommandResult Navigate(SceneRoute route);

    CommandResult RestartCurrentScene();
}
