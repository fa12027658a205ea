namespace Application.Commands;

/// <summary>Never leaves this process.</summary>
public interface ILocalOnlyCommand : IScopedCommand;
