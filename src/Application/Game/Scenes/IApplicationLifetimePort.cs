using Application.Commands;

namespace Application.Game.Scenes;

public interface IApplicationLifetimePort
{
    CommandResult Quit();
}
