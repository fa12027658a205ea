using System.Diagnostics;

namespace Engine.Tests;

public sealed class SignalTests
{
    [Fact]
    public void Who_ends_the_program_from_outside_lets_it_put_its_things_away()
    {
        var kept = false;
        Game.Quitting += () => kept = true;
        ShutdownSignals.Listen();
        using var end = Process.Start("kill", $"{Environment.ProcessId}");
        Game.StepUntil(static async () =>
        {
            while (Game.ExitCode is null) await Task.Delay(10);
        });
        Assert.Equal((true, 143), (kept, Game.ExitCode));
    }
}
