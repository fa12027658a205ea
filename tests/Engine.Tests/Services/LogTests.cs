namespace Engine.Tests.Services;

public sealed class LogTests : IDisposable
{
    private readonly List<string> heard = [], overheard = [];

    public LogTests()
    {
        Game.Step();
        Log.Written += Answer;
        Log.Written += Overhear;
    }

    public void Dispose()
    {
        Log.Written -= Answer;
        Log.Written -= Overhear;
    }

    [Fact]
    public void A_log_listener_gets_each_line_at_once_but_not_its_own()
    {
        Log.Info("thrall slain");
        Assert.Equal(["Info thrall slain"], heard);
        Assert.Equal(["Warning answer to thrall slain", "Info thrall slain"], overheard);
    }

    [Fact]
    public void Log_lines_of_other_threads_reach_listeners_on_the_main_thread()
    {
        Thread worker = new(static () => Log.Info("mesh ready"));
        worker.Start();
        worker.Join();
        Assert.Empty(heard);
        Game.Step();
        Assert.Equal(["Info mesh ready"], heard);
    }

    [Fact]
    public void A_full_disk_for_the_log_does_not_stop_the_game()
    {
        var (plain, errors) = (Console.Out, Console.Error);
        using FullDisk full = new();
        Console.SetOut(full);
        Console.SetError(full);
        try
        {
            Log.Info("thrall slain");
            Log.Exception(new InvalidOperationException("lost"));
        }
        finally
        {
            Console.SetOut(plain);
            Console.SetError(errors);
        }
        Assert.Equal(["Info thrall slain", "Exception InvalidOperationException: lost"], heard);
    }

    private void Answer(LogLine line)
    {
        heard.Add($"{line.Kind} {line.Message}");
        Log.Warning($"answer to {line.Message}");
    }

    private void Overhear(LogLine line) => overheard.Add($"{line.Kind} {line.Message}");

    private sealed class FullDisk : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("No space left on device");
    }
}
