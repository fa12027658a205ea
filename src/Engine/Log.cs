namespace Engine;

/// <summary>What the program says of itself: one line each.</summary>
public static class Log
{
    /// <summary>Told of every line when it is written, on the thread that wrote it.</summary>
    public static event Action<string, LogKind>? Written;

    public static void Info(string message, EngineObject? about = null) => Write(Console.Out, message, LogKind.Info);

    public static void Warning(string message, EngineObject? about = null) => Write(Console.Out, message, LogKind.Warning);

    public static void Error(string message, EngineObject? about = null) => Write(Console.Error, message, LogKind.Error);

    public static void Exception(Exception error, EngineObject? about = null) =>
        Write(Console.Error, error.ToString(), LogKind.Exception);

    private static void Write(TextWriter to, string message, LogKind kind)
    {
        to.WriteLine(message);
        Written?.Invoke(message, kind);
    }
}
