using System.Reflection;
using System.Runtime.Loader;
using Engine.Graphics;

namespace Engine.Tests;

public sealed class WorkersTests
{
    [Fact]
    public async Task The_main_thread_does_not_wait_for_helpers_that_have_not_woken()
    {
        // In a copy of the engine whose helpers count as started, but never were, none of them ever wakes.
        var engine = new AssemblyLoadContext("asleep").LoadFromAssemblyPath(typeof(Workers).Assembly.Location);
        var workers = engine.GetType(typeof(Workers).FullName!)!;
        workers.GetField("started", BindingFlags.Static | BindingFlags.NonPublic)!.SetValue(null, true);
        var done = new bool[20];
        var run = workers.GetMethod(nameof(Workers.Run))!.CreateDelegate<Action<int, Action<int>, int>>();
        await Task.Run(() => run(done.Length, piece => done[piece] = true, 1)).WaitAsync(TimeSpan.FromSeconds(20));
        Assert.DoesNotContain(false, done);
    }
}
