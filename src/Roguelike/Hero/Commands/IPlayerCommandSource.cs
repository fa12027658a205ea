namespace Roguelike.Hero;

/// <summary>Source of a hero's commands: input devices, the network, a script or the bot.</summary>
public interface IPlayerCommandSource
{
    PlayerCommands ReadCommands();
}
