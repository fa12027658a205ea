using Engine.Graphics;
using Silk.NET.OpenGL;
using PixelFormat = Silk.NET.OpenGL.PixelFormat;

namespace Engine.Desktop.Rendering;

/// <summary>A texture in OpenGL.</summary>
internal sealed unsafe class TextureBuffer(GL gl, bool isSoftware) : DeviceResource
{
    /// <summary>Parameter of an extension that every driver supports but not every binding names.</summary>
    private const int MaxAnisotropy = 0x84FE;

    private int version = -1;

    public uint Name { get; } = gl.GenTexture();

    /// <summary>Uploads the pixels if they changed. The texture must be bound to the unit.</summary>
    public void Refresh(Texture texture, int unit)
    {
        if (version == texture.Version) return;
        using var timing = Profiler.Section(Profiler.Upload);
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        var isNew = version < 0;
        version = texture.Version;
        var (storedFormat, givenFormat, type) = texture.Format switch
        {
            TextureFormat.Grey => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            TextureFormat.Packed => (InternalFormat.RG32ui, PixelFormat.RGInteger, PixelType.UnsignedInt),
            _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Upload(0, texture.Width, texture.Height, texture.Pixels);
        var level = 0;
        if (texture.Mipmaps)
            foreach (var (width, height, pixels) in MipmapBuilder.Of(
                texture.Width, texture.Height, texture.Pixels, texture.Format == TextureFormat.Grey ? 1 : 4))
                Upload(++level, width, height, pixels);
        if (isNew) Sample(texture);
        if (texture.IsSealed) texture.DropPixels();

        void Upload(int level, int width, int height, byte[] from)
        {
            fixed (byte* pixels = from)
                if (isNew)
                    gl.TexImage2D(
                        TextureTarget.Texture2D, level, storedFormat, (uint)width, (uint)height, 0, givenFormat, type, pixels);
                else
                    gl.TexSubImage2D(
                        TextureTarget.Texture2D, level, 0, 0, (uint)width, (uint)height, givenFormat, type, pixels);
        }
    }

    private void Sample(Texture texture)
    {
        var minFilter = (texture.Mipmaps, texture.Smooth) switch
        {
            // Mixing two mipmaps costs a software renderer twice as much, and the difference can't be seen.
            (true, true) when isSoftware => GLEnum.LinearMipmapNearest,
            (true, true) => GLEnum.LinearMipmapLinear,
            (true, false) => GLEnum.NearestMipmapNearest,
            (false, true) => GLEnum.Linear,
            _ => GLEnum.Nearest,
        };
        Set(TextureParameterName.TextureMinFilter, minFilter);
        Set(TextureParameterName.TextureMagFilter, texture.Smooth ? GLEnum.Linear : GLEnum.Nearest);
        Set(TextureParameterName.TextureWrapS, texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);

        // On a software renderer this would triple the price of a ground that fills the picture.
        if (texture.Anisotropy > 1 && !isSoftware)
            gl.TexParameter(TextureTarget.Texture2D, (GLEnum)MaxAnisotropy, (float)texture.Anisotropy);

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    protected override void Free() => DeletionQueue.Add(DeletionKind.Texture, Name);
}
