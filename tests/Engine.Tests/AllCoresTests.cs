namespace Engine.Tests;

public sealed class AllCoresTests
{
    [Fact]
    public async Task Work_that_is_needed_now_does_not_wait_for_busy_threads()
    {
        using ManualResetEventSlim end = new();
        // .NET adds one or two threads a second, so these keep all of them busy for minutes.
        var busy = Enumerable.Range(0, 500).Select(_ => Task.Run(end.Wait)).ToArray();
        var done = new bool[5000];
        var value = 0;
        Thread needing = new(() =>
        {
            AllCores.For(0, done.Length, i => done[i] = true);
            value = AllCores.Begin(static () => 7).Value;
        });
        needing.Start();
        var isQuick = needing.Join(TimeSpan.FromSeconds(20));
        end.Set();
        await Task.WhenAll(busy);
        Assert.True(isQuick);
        Assert.DoesNotContain(false, done);
        Assert.Equal(7, value);
    }

    [Fact]
    public void A_fault_in_one_piece_reaches_the_caller_once_the_others_are_done()
    {
        var done = 0;
        Assert.Throws<InvalidDataException>(() => AllCores.For(0, 100, i =>
        {
            if (i == 3) throw new InvalidDataException();
            Interlocked.Increment(ref done);
        }));
        Assert.Equal(99, done);
    }
}
