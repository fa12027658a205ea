namespace Engine.Networking;

/// <summary>Writes and reads values of one type on the wire.</summary>
public sealed record Codec<T>(Action<WireWriter, T> Write, Func<WireReader, T> Read);
