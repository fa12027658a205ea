namespace Application.Commands;

/// <summary>Something that a player or the program asks for. A command only carries values.</summary>
public interface ICommand;

/// <summary>Where a command runs.</summary>
public enum CommandScope
{
    /// <summary>The shell around the matches: menus, lobby, accounts, leaderboards.</summary>
    Game = 0,

    /// <summary>One running match.</summary>
    Match = 1,
}

/// <summary>A command that says where it may run. Every command of the application does.</summary>
public interface IScopedCommand : ICommand
{
    CommandScope RequiredScope { get; }
}

/// <summary>A command to the shell around the matches. It never leaves this process.</summary>
public abstract record GameCommand : ILocalOnlyCommand
{
    public CommandScope RequiredScope => CommandScope.Game;
}

/// <summary>A command to one running match.</summary>
public abstract record MatchCommand : IScopedCommand
{
    public CommandScope RequiredScope => CommandScope.Match;
}

/// <summary>Never leaves this process.</summary>
public interface ILocalOnlyCommand : IScopedCommand;

/// <summary>May travel from a client to the machine that hosts the match.</summary>
public interface IRemotelyRoutableCommand : IScopedCommand;

/// <summary>A hosted match takes this only from a player with a village of his own, while the simulation runs.</summary>
public interface IRequiresActiveSimulationCommand : IScopedCommand;

/// <summary>Runs alone in its unit of work, and what its handler stages happens only when it succeeds.</summary>
public interface ITransactionalCommand : IScopedCommand;
