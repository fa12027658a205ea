using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>The textures of a row of shadow maps.</summary>
internal sealed unsafe class ShadowTextures : IDisposable
{
    private readonly GL gl;
    private readonly uint layers;

    public ShadowTextures(GL gl, int size, int layers)
    {
        (this.gl, Size, this.layers) = (gl, size, (uint)layers);
        (Shown, Live, Kept) = (Make(compares: true), Make(compares: false), [Make(compares: false), Make(compares: false)]);
    }

    public int Size { get; }

    /// <summary>The texture that shaders read.</summary>
    public uint Shown { get; }

    /// <summary>The texture in which a frame's shadows are put together.</summary>
    public uint Live { get; }

    /// <summary>Two textures for still things: one in use, the other to move them to when the window scrolls.</summary>
    public uint[] Kept { get; }

    public void Dispose()
    {
        foreach (var texture in (ReadOnlySpan<uint>)[Shown, Live, .. Kept]) DeletionQueue.Add(DeletionKind.Texture, texture);
    }

    private uint Make(bool compares)
    {
        var texture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0 + ShaderProgram.ShadowUnit);
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        // 16 bits tell depths a centimetre apart, which is fine enough, and half the memory is copied faster.
        gl.TexImage3D(
            TextureTarget.Texture2DArray, 0, InternalFormat.DepthComponent16, (uint)Size, (uint)Size, layers, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Set(TextureParameterName.TextureMinFilter, compares ? GLEnum.Linear : GLEnum.Nearest);
        Set(TextureParameterName.TextureMagFilter, compares ? GLEnum.Linear : GLEnum.Nearest);
        if (compares) Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);

        // Shadows have faded before a map's edge, so the edge is never seen, and a border would cost every pixel.
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        return texture;

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2DArray, name, (int)value);
    }
}
