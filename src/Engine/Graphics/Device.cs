namespace Engine.Graphics;

/// <summary>What draws. There is none while the program runs without graphics.</summary>
internal abstract class Device
{
    public static Device? Current { get; set; }

    /// <summary>Draws what a camera sees, with shadows and everything, at once.</summary>
    public abstract void Render(Camera camera, RenderTarget target);

    /// <summary>Draws an interface over what a target holds.</summary>
    public abstract void Draw(CanvasBatch canvas, RenderTarget target);

    /// <summary>Fills a target with a texture, through a material if there is one.</summary>
    public abstract void Copy(Texture from, RenderTarget to, Material? through);

    /// <summary>Wipes a target and fills it with flat shapes.</summary>
    public abstract void Paint(BatchBuffer shapes, RenderTarget target, Material material);

    /// <summary>Reads pixels back, four bytes each, from a target or, without one, from the screen.</summary>
    public abstract void Read(RenderTarget? target, int left, int low, int width, int height, Span<byte> into);
}
