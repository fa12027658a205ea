namespace Engine.Graphics;

/// <summary>The renderer; there is none while the program runs without graphics.</summary>
internal abstract class Device
{
    public static Device? Current { get; set; }

    /// <summary>Draws a camera's complete picture at once, shadows included.</summary>
    public abstract void Render(Camera camera, RenderTarget target);

    /// <summary>Fills a target with a texture, through a material if there is one.</summary>
    public abstract void Copy(Texture from, RenderTarget to, Material? through);

    /// <summary>Clears a target and fills it with flat shapes.</summary>
    public abstract void Paint(BatchBuffer shapes, RenderTarget target, Material material);

    /// <summary>Reads pixels, four bytes each, from a target or, without one, from the screen.</summary>
    public abstract void Read(RenderTarget? target, int left, int low, int width, int height, Span<byte> into);
}
