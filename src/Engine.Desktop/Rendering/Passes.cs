using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Whatever is drawn into one picture without a break is a pass. A software renderer frees its note on one as soon as the last pixel
/// is filled, although the thread that filled it has yet to sign there. If that thread loses its core just then, it signs in memory
/// that is somebody else's by now, and sooner or later the program dies of it. So the latest notes are held on to.
/// </summary>
internal static class Passes
{
    /// <summary>The renderer works on 64 at once: whatever came before those is signed.</summary>
    private static readonly nint[] Latest = new nint[128];
    private static bool areHeld;
    private static uint picture;
    private static int next;

    /// <summary>To be called for every new device, before it draws.</summary>
    public static void Begin(bool isSoftware)
    {
        (areHeld, picture, next) = (isSoftware, 0, 0);
        Array.Clear(Latest);
    }

    /// <summary>Makes a picture the one that is drawn into.</summary>
    public static void Open(GL gl, uint into)
    {
        if (into != picture) Close(gl);
        picture = into;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, into);
    }

    /// <summary>Makes two pictures the ones between which is copied.</summary>
    public static void Open(GL gl, uint from, uint into)
    {
        Close(gl);
        picture = into;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, into);
    }

    /// <summary>To be called before anything else that ends a pass, such as a flush.</summary>
    public static void Close(GL gl)
    {
        if (!areHeld) return;
        if (Latest[next] != 0) gl.DeleteSync(Latest[next]);

        // Never to be asked whether it is filled: whoever hears yes has let go of the note.
        Latest[next] = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        next = (next + 1) % Latest.Length;
    }
}
