namespace Application.Commands;

/// <summary>May travel from a client to the machine that hosts the match.</summary>
public interface IRemotelyRoutableCommand : IScopedCommand;
