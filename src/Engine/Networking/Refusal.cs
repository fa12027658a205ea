namespace Engine.Networking;

/// <summary>Why a server didn't let somebody in.</summary>
public enum Refusal : byte
{
    /// <summary>It said nothing, or was never there.</summary>
    None,

    OtherKey,

    Full,

    /// <summary>There is nothing to take part in any more.</summary>
    Closed,
}
