using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Keeps a software renderer from writing to freed memory. Everything drawn into one picture without a break is a pass, and the
/// renderer frees its note on a pass as soon as the last pixel is filled, although the thread that filled it has yet to sign there. If
/// that thread loses its core just then, it signs in memory that has another use by now, and sooner or later the program crashes. So
/// the latest notes are held.
/// </summary>
internal static class Passes
{
    /// <summary>Fences that hold the latest notes. The renderer works on 64 passes at once, so older ones are signed.</summary>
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

        // Never ask this fence whether it has signalled: the answer yes releases the note.
        Latest[next] = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        next = (next + 1) % Latest.Length;
    }
}
