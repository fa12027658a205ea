namespace Application.Commands;

/// <summary>A request of a player or of the program. A command only carries values.</summary>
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

/// <summary>A command that never leaves this process.</summary>
public interface ILocalOnlyCommand : IScopedCommand;

/// <summary>A command that a client may send to the machine that hosts the match.</summary>
public interface IRemotelyRoutableCommand : IScopedCommand;

/// <summary>A command that a hosted match takes only while the simulation runs, and only from players with a village of their own.</summary>
public interface IRequiresActiveSimulationCommand : IScopedCommand;

/// <summary>A command that runs alone in its unit of work. What its handler stages happens only if it succeeds.</summary>
public interface ITransactionalCommand : IScopedCommand;
