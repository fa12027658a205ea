namespace Roguelike.Hero;

/// <summary>Where a hero's commands come from: devices, the network, a script or the bot.</summary>
public interface IPlayerCommandSource
{
    PlayerCommands ReadCommands();
}
