using Application.Commands;
using Application.Game.Scenes;

namespace Battlefield.Match.Shell;

public sealed class EngineApplicationLifetimePort : IApplicationLifetimePort
{
    public CommandResult Quit()
    {
        Game.Quit();
        return CommandResult.Success();
    }
}
