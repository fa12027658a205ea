namespace Engine.Networking;

/// <summary>How values of one type travel.</summary>
public sealed record Codec<T>(Action<WireWriter, T> Write, Func<WireReader, T> Read);
