using System.Runtime.ExceptionServices;

namespace Varrow.EngineRuntime;

/// <summary>Calls listeners one after the other. If one throws, the rest are still called, and the error is thrown again at the end.</summary>
internal ref struct ListenerCalls
{
    private ExceptionDispatchInfo? failure;

    public void Tell<T>(Action<T>? listeners, T argument)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(argument);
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

    /// <summary>Throws the first error, if there was one.</summary>
    public readonly void Finish() => failure?.Throw();
}
