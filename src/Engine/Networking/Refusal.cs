namespace Engine.Networking;

/// <summary>The reason why a server didn't let a client in.</summary>
public enum Refusal : byte
{
    /// <summary>The server gave no reason, or was never there.</summary>
    None,

    OtherKey,

    Full,

    /// <summary>The game can't be joined any more.</summary>
    Closed,
}
