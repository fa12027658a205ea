namespace Application.Commands;

/// <summary>A command to the shell around the matches. It never leaves this process.</summary>
public abstract record GameCommand : ILocalOnlyCommand
{
    public CommandScope RequiredScope => CommandScope.Game;
}
