namespace Engine.Networking;

/// <summary>Thrown when data from the network is invalid. Its sender is cut off.</summary>
public sealed class WireException(string message) : Exception(message);
