namespace Application;

/// <summary>Ports on which games find each other, unless the player names another one.</summary>
public static class DefaultPorts
{
    /// <summary>Port on which a run or a match is hosted.</summary>
    public const ushort Game = 7777;

    /// <summary>Port on which hosts tell what is played there.</summary>
    public const ushort Discovery = 47777;
}
