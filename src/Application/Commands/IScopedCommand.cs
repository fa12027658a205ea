namespace Application.Commands;

/// <summary>A command that says where it may run. Every command of the application does.</summary>
public interface IScopedCommand : ICommand
{
    CommandScope RequiredScope { get; }
}
