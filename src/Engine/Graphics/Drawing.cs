namespace Engine.Graphics;

/// <summary>Draws by hand, outside the frame's own pictures. Does nothing while the program runs without graphics.</summary>
public static class Drawing
{
    /// <summary>Fills a target with a texture, through a material's shader if there is one.</summary>
    public static void Copy(Texture from, RenderTarget to, Material? through = null) => Device.Current?.Copy(from, to, through);

    /// <summary>Clears a target and fills it with flat shapes, whose vertices a shader places.</summary>
    public static void Paint(BatchBuffer shapes, RenderTarget target, Material material) =>
        Device.Current?.Paint(shapes, target, material);
}
