namespace Application.Commands;

/// <summary>A hosted match takes this only from a player with a village of his own, while the simulation runs.</summary>
public interface IRequiresActiveSimulationCommand : IScopedCommand;
