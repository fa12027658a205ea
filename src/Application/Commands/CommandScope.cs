namespace Application.Commands;

/// <summary>Where a command runs.</summary>
public enum CommandScope
{
    /// <summary>The shell around the matches: menus, lobby, accounts, leaderboards.</summary>
    Game = 0,

    /// <summary>One running match.</summary>
    Match = 1,
}
