namespace Application.Commands;

/// <summary>By what right a command is given.</summary>
public enum CommandAuthority
{
    /// <summary>Someone plays, here or over the network.</summary>
    Player = 0,

    /// <summary>The program itself, when a match ends for example.</summary>
    System = 1,

    /// <summary>The developer's panel.</summary>
    Debug = 2,
}
