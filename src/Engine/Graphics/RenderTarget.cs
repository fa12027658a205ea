namespace Engine.Graphics;

/// <summary>A texture that cameras draw into, with a depth buffer.</summary>
public sealed class RenderTarget : Texture
{
    public RenderTarget(int width, int height, string name = "")
        : base(width, height, name: name) => (Repeats, Mipmaps) = (false, false);

    /// <summary>
    /// Whether the target keeps numbers beyond 0 to 1, such as light that adds up, and no depth. Set it before anything is drawn.
    /// </summary>
    public bool IsFloatingPoint { get; init; }

    /// <summary>
    /// Reads the picture back, waiting until it is finished. Without a graphics device it is black.
    /// </summary>
    public Texture Read() => Read(0, 0, Width, Height);

    /// <summary>Reads a part of the picture; (0, 0) is the lower left.</summary>
    public Texture Read(int left, int low, int width, int height)
    {
        if (left < 0 || low < 0 || left + width > Width || low + height > Height)
            throw new ArgumentOutOfRangeException(
                nameof(left), $"({left}, {low}) with {width} × {height} isn't inside {Width} × {Height}.");
        Texture picture = new(width, height, name: Name);
        Read(left, low, width, height, picture.Pixels);
        return picture;
    }

    /// <summary>Reads a part of the picture into given memory, four bytes a pixel.</summary>
    public void Read(int left, int low, int width, int height, Span<byte> into) =>
        Device.Current?.Read(this, left, low, width, height, into);
}
