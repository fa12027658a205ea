namespace Engine.Networking;

/// <summary>The direction of a <see cref="RemoteCall{T}"/>.</summary>
public enum CallWay
{
    /// <summary>Only the player who owns the object may call.</summary>
    ToServer,

    ToOwner,

    ToAll,
}
