namespace Engine;

/// <summary>Continues code after an <c>await</c> on the main thread, within a frame.</summary>
internal sealed class FrameContext : SynchronizationContext
{
    private static readonly FrameContext Only = new();

    private FrameContext() { }

    /// <summary>Makes this the calling thread's context until the returned value is disposed.</summary>
    public static Stay Enter()
    {
        var before = Current;
        SetSynchronizationContext(Only);
        return new(before);
    }

    public override void Post(SendOrPostCallback call, object? state) => Game.Post(() => call(state));

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Game.IsMainThread)
        {
            call(state);
            return;
        }
        using ManualResetEventSlim done = new();
        Exception? failure = null;
        Game.Post(() =>
        {
            try
            {
                call(state);
            }
            catch (Exception error)
            {
                failure = error;
            }
            finally
            {
                done.Set();
            }
        });
        done.Wait();
        if (failure is not null) throw new InvalidOperationException("A call that was sent to the main thread failed there.", failure);
    }

    public override SynchronizationContext CreateCopy() => this;

    public readonly struct Stay(SynchronizationContext? before) : IDisposable
    {
        public void Dispose() => SetSynchronizationContext(before);
    }
}
