namespace Engine.Graphics;

/// <summary>
/// Pixels that shaders read: four bytes each, red first, unless <see cref="TextureFormat"/> says otherwise. The first row is the
/// lowest. Call <see cref="MarkChanged"/> after changing pixels.
/// </summary>
public class Texture : IDisposable
{
    private static Texture? white;

    public Texture(int width, int height, byte[]? pixels = null, TextureFormat format = TextureFormat.Colour, string name = "")
    {
        if (width < 1 || height < 1) throw new ArgumentException($"A texture can't measure {width} × {height}.");
        var size = width * height * format switch { TextureFormat.Grey => 1, TextureFormat.Packed => 8, _ => 4 };
        if (pixels is not null && pixels.Length != size)
            throw new ArgumentException($"A texture of {width} × {height} takes {size} bytes, not {pixels.Length}.");
        (Width, Height, Format, Name) = (width, height, format, name);
        Pixels = pixels ?? (this is RenderTarget ? [] : new byte[size]);
    }

    /// <summary>One white pixel, which shaders read where no texture is set.</summary>
    public static Texture White => white ??= new(1, 1, [255, 255, 255, 255], name: "White");

    public string Name { get; set; }

    public int Width { get; }

    public int Height { get; }

    public TextureFormat Format { get; }

    /// <summary>Empty once the texture is sealed.</summary>
    public byte[] Pixels { get; private set; }

    /// <summary>Whether the texture repeats beyond its edges or goes on with its last pixels.</summary>
    public bool Repeats { get; set; } = true;

    /// <summary>Whether colours run into each other between pixels.</summary>
    public bool Smooth { get; set; } = true;

    /// <summary>Whether smaller copies keep the texture calm in the distance.</summary>
    public bool Mipmaps { get; set; } = true;

    /// <summary>Number of samples that keep the texture sharp on surfaces seen at a flat angle.</summary>
    public int Anisotropy { get; set; } = 1;

    /// <summary>Counts the changes, so that the renderer knows when to upload the pixels anew.</summary>
    public int Version { get; private set; }

    internal bool IsSealed { get; private set; }

    internal DeviceResource? DeviceData { get; set; }

    public void MarkChanged() => Version++;

    /// <summary>Gives the pixels up as soon as the renderer has them.</summary>
    public void Seal() => IsSealed = true;

    /// <summary>Frees what the renderer holds of the texture.</summary>
    public void Dispose()
    {
        DeviceData?.Dispose();
        DeviceData = null;
        GC.SuppressFinalize(this);
    }

    internal void DropPixels() => Pixels = [];
}
