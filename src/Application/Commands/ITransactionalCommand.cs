namespace Application.Commands;

/// <summary>Runs alone in its unit of work, and what its handler stages happens only when it succeeds.</summary>
public interface ITransactionalCommand : IScopedCommand;
