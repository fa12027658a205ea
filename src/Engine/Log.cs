namespace Engine;

/// <summary>The program's log: one line a message, worded so that messages can be counted.</summary>
public static class Log
{
    private static Listener[] listeners = [];

    /// <summary>
    /// Raised on the main thread for every line: at once, or in the next frame for lines from other threads. Lines that a listener logs
    /// while it handles one aren't passed to it.
    /// </summary>
    public static event Action<LogLine> Written
    {
        add => listeners = [.. listeners, new(value)];
        remove
        {
            var place = Array.FindLastIndex(listeners, listener => listener.Call == value);
            if (place >= 0) listeners = [.. listeners[..place], .. listeners[(place + 1)..]];
        }
    }

    /// <summary>Whether plain lines carry a stack trace, too, which is slow.</summary>
    public static bool TracesPlainLines { get; set; }

    public static void Info(string message, EngineObject? about = null) => Write(message, LogKind.Info, about);

    public static void Warning(string message, EngineObject? about = null) => Write(message, LogKind.Warning, about);

    public static void Error(string message, EngineObject? about = null) => Write(message, LogKind.Error, about);

    public static void Exception(Exception error, EngineObject? about = null)
    {
        Print(Console.Error, error.ToString());
        Tell(new($"{error.GetType().Name}: {error.Message}", LogKind.Exception, error.StackTrace ?? "", about));
    }

    private static void Write(string message, LogKind kind, EngineObject? about)
    {
        var plain = kind is LogKind.Info;
        var stack = !plain && listeners.Length > 0 || plain && TracesPlainLines ? Environment.StackTrace : "";
        var console = kind is LogKind.Info or LogKind.Warning ? Console.Out : Console.Error;
        Print(console, message);
        if (plain && TracesPlainLines) Print(console, stack);
        Tell(new(message, kind, stack, about));
    }

    /// <summary>Prints a line. Desktops may keep the output in a file: when its disk is full, the line is lost and the game goes on.</summary>
    private static void Print(TextWriter console, string line)
    {
        try
        {
            console.WriteLine(line);
        }
        catch (IOException) { }
    }

    private static void Tell(LogLine line)
    {
        if (listeners.Length == 0) return;
        if (Game.IsMainThread) Deliver(line);
        else Defer(line);
    }

    // A method of its own, since a lambda in Tell would allocate memory for every line and not only for those from other threads.
    private static void Defer(LogLine line) => Game.Post(() => Deliver(line));

    private static void Deliver(LogLine line)
    {
        foreach (var listener in listeners) listener.Receive(line);
    }

    private sealed class Listener(Action<LogLine> call)
    {
        private bool busy;

        public Action<LogLine> Call => call;

        public void Receive(LogLine line)
        {
            if (busy) return;
            busy = true;
            try
            {
                call(line);
            }
            catch (Exception error)
            {
                Exception(error);
            }
            finally
            {
                busy = false;
            }
        }
    }
}
