namespace Engine.Graphics;

/// <summary>Drawing by hand, outside the frame's own pictures. While the program runs without graphics all of this does nothing.</summary>
public static class Drawing
{
    /// <summary>Fills a target with a texture, through a material's shader if there is one.</summary>
    public static void Copy(Texture from, RenderTarget to, Material? through = null) => Device.Current?.Copy(from, to, through);

    /// <summary>Wipes a target and fills it with flat shapes; a shader places their corners.</summary>
    public static void Paint(BatchBuffer shapes, RenderTarget target, Material material) =>
        Device.Current?.Paint(shapes, target, material);

    /// <summary>Lays an interface over what a target holds.</summary>
    public static void Draw(CanvasBatch canvas, RenderTarget target) => Device.Current?.Draw(canvas, target);
}
