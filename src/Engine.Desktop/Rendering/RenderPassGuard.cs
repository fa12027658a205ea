using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Keeps a software renderer from writing to freed memory. Everything drawn into one picture without a break is a pass, and the
/// renderer frees its record of a pass as soon as the last pixel is filled, although the thread that filled it has yet to write to the
/// record. If that thread loses its core just then, it writes to memory that has another use by now, and sooner or later the program
/// crashes. So fences keep the latest records alive.
/// </summary>
internal static class RenderPassGuard
{
    /// <summary>
    /// Fences that keep the latest records alive. The renderer works on 64 passes at once, so no thread writes to older ones any more.
    /// </summary>
    private static readonly nint[] Latest = new nint[128];
    private static bool areHeld;
    private static uint picture;
    private static int next;

    /// <summary>Starts over for a new device; call it before the device draws.</summary>
    public static void Begin(bool isSoftware)
    {
        (areHeld, picture, next) = (isSoftware, 0, 0);
        Array.Clear(Latest);
    }

    /// <summary>Binds a picture for drawing.</summary>
    public static void Open(GL gl, uint into)
    {
        if (into != picture) Close(gl);
        picture = into;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, into);
    }

    /// <summary>Binds two pictures for copying from one to the other.</summary>
    public static void Open(GL gl, uint from, uint into)
    {
        Close(gl);
        picture = into;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, into);
    }

    /// <summary>Ends a pass; call it before anything else that ends one, such as a flush.</summary>
    public static void Close(GL gl)
    {
        if (!areHeld) return;
        if (Latest[next] != 0) gl.DeleteSync(Latest[next]);

        // Never ask this fence whether it has signalled: if it has, asking releases the record.
        Latest[next] = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        next = (next + 1) % Latest.Length;
    }
}
