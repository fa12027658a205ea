using Engine.Graphics;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Finishes and shows pictures. A software renderer must have filled the whole world before its picture can be finished. Instead of
/// waiting for that, the next frame begins, and the picture is only finished and shown once that frame lays out its interface.
/// </summary>
internal sealed unsafe partial class GraphicsDevice
{
    /// <summary>The last picture of the world, as long as post-processing hasn't finished it.</summary>
    private (TargetBuffer From, TargetBuffer To, Camera Camera, RenderQuality Quality)? unfinished;

    /// <summary>Whether the interface has yet to be drawn over the last frame's picture.</summary>
    private bool lacksInterface;

    /// <summary>Whether the last frame's picture has yet to be brought to the screen.</summary>
    private bool awaitsPresent;

    /// <summary>Brings a complete picture to the screen.</summary>
    public required Action Present { get; init; }

    /// <summary>Completes and shows the last picture, unless it is on the screen already.</summary>
    public void Show()
    {
        DrawInterface();
        if (!awaitsPresent) return;
        awaitsPresent = false;
        Present();
    }

    private void DrawInterface()
    {
        if (!lacksInterface) return;
        lacksInterface = false;
        FinishWorld();
        canvasPainter.Draw(CanvasBatch.Overlay, screen);
        RenderPassGuard.Close(gl);
    }

    private void FinishWorld()
    {
        if (unfinished is not var (from, to, camera, quality)) return;
        unfinished = null;
        postProcessing.Finish(from, to, camera, quality, glowingArea);

        // The picture is filled while everything that covers it is still being prepared.
        if (IsSoftware) Flush();
    }
}
