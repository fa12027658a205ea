namespace Engine;

/// <summary>A line of the log.</summary>
/// <param name="Stack">The stack trace; empty for plain lines unless <see cref="Log.TracesPlainLines"/> is on.</param>
/// <param name="About">The object that the line concerns, if any.</param>
public readonly record struct LogLine(string Message, LogKind Kind, string Stack, EngineObject? About);
