namespace Engine.Networking;

/// <summary>What came over the network is not what it says it is. Whoever sent it is cut off.</summary>
public sealed class WireException(string message) : Exception(message);
