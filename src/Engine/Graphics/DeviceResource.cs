namespace Engine.Graphics;

/// <summary>
/// Resources that a renderer holds for a mesh, texture or target. They are freed when their owner says so, and at the latest when the
/// owner is garbage-collected; <see cref="Free"/> then runs on another thread.
/// </summary>
internal abstract class DeviceResource : IDisposable
{
    private bool freed;

    ~DeviceResource() => Free();

    public void Dispose()
    {
        if (freed) return;
        freed = true;
        GC.SuppressFinalize(this);
        Free();
    }

    protected abstract void Free();
}
