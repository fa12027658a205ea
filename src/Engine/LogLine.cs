namespace Engine;

/// <summary>Something the program said.</summary>
/// <param name="Stack">Where it was said; empty for plain lines unless <see cref="Log.TracesPlainLines"/> is on.</param>
/// <param name="About">The object that it concerns, if any.</param>
public readonly record struct LogLine(string Message, LogKind Kind, string Stack, EngineObject? About);
