namespace Application.Commands;

/// <summary>A command to one running match.</summary>
public abstract record MatchCommand : IScopedCommand
{
    public CommandScope RequiredScope => CommandScope.Match;
}
