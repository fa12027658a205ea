namespace Engine;

/// <summary>Brings what goes on after an <c>await</c> back into a frame, on the main thread.</summary>
internal sealed class FrameContext : SynchronizationContext
{
    private static readonly FrameContext Only = new();

    private FrameContext() { }

    /// <summary>Counts for the calling thread until the returned value is disposed.</summary>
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
