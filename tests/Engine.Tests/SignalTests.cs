using System.Diagnostics;

namespace Engine.Tests;

public sealed class SignalTests
{
    [Fact]
    public void A_termination_signal_lets_the_program_shut_down_properly()
    {
        // The disk was full when the player last earned something.
        var (kept, hurdle) = (false, Directory.CreateDirectory(Preferences.File + ".new"));
        Save();
        hurdle.Delete();
        ShutdownSignals.Listen();
        // Not every system has a program "kill", but every shell has such a command.
        using var end = Process.Start("sh", ["-c", $"kill {Environment.ProcessId}"]);
        Game.StepUntil(static async () =>
        {
            while (Game.ExitCode is null) await Task.Delay(10);
        });
        Assert.Equal((true, 143), (kept, Game.ExitCode));

        void Save() => kept = Preferences.Save(static () => Preferences.SetInt("glory", 1), Save);
    }
}
