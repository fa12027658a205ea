namespace Engine;

/// <summary>What the program says of itself: one line each.</summary>
public static class Log
{
    public static void Info(string message, EngineObject? about = null) => Console.WriteLine(message);

    public static void Warning(string message, EngineObject? about = null) => Console.WriteLine(message);

    public static void Error(string message, EngineObject? about = null) => Console.Error.WriteLine(message);

    public static void Exception(Exception error, EngineObject? about = null) => Console.Error.WriteLine(error);
}
