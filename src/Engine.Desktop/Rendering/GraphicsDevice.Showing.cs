using Engine.Graphics;

namespace Engine.Desktop.Rendering;

/// <summary>
/// A software renderer must have filled the whole world before a picture can be finished. Instead of waiting for that, the next
/// frame is begun, and the picture is only finished and shown once that frame lays out its interface.
/// </summary>
internal sealed unsafe partial class GraphicsDevice
{
    private (TargetBuffer From, TargetBuffer To, Camera Camera, RenderQuality Quality)? unfinished;
    private bool isDrawn;

    /// <summary>Called when a frame's picture is ready for the screen.</summary>
    public required Action Ready { get; init; }

    /// <summary>Finishes the picture that was drawn last, lays the interface over it and shows it, unless that was done.</summary>
    public void Show()
    {
        if (!isDrawn) return;
        isDrawn = false;
        FinishWorld();
        canvases.Draw(CanvasBatch.Overlay, screen);
        Ready();
    }

    private void FinishWorld()
    {
        if (unfinished is not var (from, to, camera, quality)) return;
        unfinished = null;
        finishing.Finish(from, to, camera, quality, glowing);

        // This fills while whatever comes over the picture is still worked on.
        if (IsSoftware) gl.Flush();
    }
}
