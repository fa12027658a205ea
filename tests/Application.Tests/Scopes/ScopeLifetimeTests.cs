using Application.Scopes;

namespace Application.Tests.Scopes;

public class ScopeLifetimeTests
{
    [Fact]
    public void The_end_of_a_scope_cancels_its_work_once_and_admits_no_more()
    {
        var lifetime = new ScopeLifetime();
        using var caller = new CancellationTokenSource();
        using var operation = lifetime.CreateLinkedOperation(default);
        using var impatient = lifetime.CreateLinkedOperation(caller.Token);
        var ends = 0;
        using var registration = lifetime.Token.Register(() => ends++);

        caller.Cancel();
        Assert.True(impatient.IsCancellationRequested);
        Assert.False(operation.IsCancellationRequested);

        Parallel.For(0, 8, _ => lifetime.Dispose());

        Assert.True(operation.IsCancellationRequested);
        Assert.Equal(1, ends);
        var error = Assert.Throws<ObjectDisposedException>(() => lifetime.CreateLinkedOperation(default));
        Assert.Equal("ScopeLifetime", error.ObjectName);
    }
}
