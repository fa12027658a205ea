namespace Engine.Networking;

/// <summary>Who asks whom.</summary>
public enum CallWay
{
    /// <summary>Only the player who owns the object may ask.</summary>
    ToServer,

    ToOwner,

    ToAll,
}
