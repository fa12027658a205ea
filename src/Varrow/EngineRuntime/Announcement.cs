using System.Runtime.ExceptionServices;

namespace Varrow.EngineRuntime;

/// <summary>
/// Tells listeners in turn. One that fails keeps nobody from hearing the rest: its error is passed on at the end.
/// </summary>
internal ref struct Announcement
{
    private ExceptionDispatchInfo? failure;

    public void Tell<T>(Action<T>? listeners, T news)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(news);
            }
            catch (Exception error)
            {
                failure ??= ExceptionDispatchInfo.Capture(error);
            }
        }
    }

    public void Tell(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                failure ??= ExceptionDispatchInfo.Capture(error);
            }
        }
    }

    /// <summary>Passes the first error on, if there was one.</summary>
    public readonly void Finish() => failure?.Throw();
}
