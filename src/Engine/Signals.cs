using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Who ends the program from outside, with Ctrl+C, by logging out or with a task manager, ends it as if he had closed the window:
/// what was won is kept.
/// </summary>
public static class Signals
{
    /// <summary>A game whose frames have stood still that long ends at once.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    // They are heeded as long as somebody holds them.
    private static readonly List<PosixSignalRegistration> Heeded = [];

    public static void Heed()
    {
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
        return ended.Task.Wait(Patience);
    }
}
