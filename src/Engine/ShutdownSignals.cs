using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Ends the program when Ctrl+C, a logout or a task manager asks for it, as if its window had been closed: progress is kept.</summary>
public static class ShutdownSignals
{
    /// <summary>Time that the frames may stand still before the program ends at once.</summary>
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);

    // The system honours a registration only as long as it is referenced.
    private static readonly List<PosixSignalRegistration> Heeded = [];

    public static void Listen()
    {
        // A program that a signal ended returns 128 plus the signal's number, which shells expect.
        foreach (var (signal, number) in new[] { (PosixSignal.SIGHUP, 1), (PosixSignal.SIGINT, 2), (PosixSignal.SIGTERM, 15) })
            Heeded.Add(PosixSignalRegistration.Create(signal, asked => asked.Cancel = EndsInTime(128 + number)));
    }

    private static bool EndsInTime(int exitCode)
    {
        TaskCompletionSource ended = new();
        Game.Post(() =>
        {
            Game.Quit(exitCode);
            ended.SetResult();
        });
        return ended.Task.Wait(Timeout);
    }
}
