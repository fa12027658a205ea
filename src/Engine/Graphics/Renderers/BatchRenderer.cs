namespace Engine.Graphics;

/// <summary>
/// Shows something without a mesh of its own: particles, ribbons, cards. For every picture that shows its <see cref="Renderer.Bounds"/>
/// it is asked for its vertices, in world space; the material decides texture and blending. It is drawn in order with the other blended
/// things.
/// </summary>
public abstract class BatchRenderer : Renderer
{
    protected BatchRenderer() => Shadows = ShadowMode.Off;

    protected internal abstract void Fill(Camera view, BatchBuffer corners);
}
