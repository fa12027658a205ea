using Silk.NET.OpenGL;

namespace Engine.Desktop.Drawing;

/// <summary>The memory of a row of shadow maps.</summary>
internal sealed unsafe class ShadowTextures : IDisposable
{
    private readonly GL gl;
    private readonly uint layers;

    public ShadowTextures(GL gl, int size, int layers)
    {
        (this.gl, Size, this.layers) = (gl, size, (uint)layers);
        (Live, Kept) = (Make(compares: true), [Make(compares: false), Make(compares: false)]);
    }

    public int Size { get; }

    /// <summary>What shaders read.</summary>
    public uint Live { get; }

    /// <summary>What stands still, and room for it to move to when the window does.</summary>
    public uint[] Kept { get; }

    public void Dispose()
    {
        foreach (var texture in (ReadOnlySpan<uint>)[Live, .. Kept]) Attic.Put(AtticKind.Texture, texture);
    }

    private uint Make(bool compares)
    {
        var texture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0 + ShaderProgram.ShadeUnit);
        gl.BindTexture(TextureTarget.Texture2DArray, texture);
        gl.TexImage3D(
            TextureTarget.Texture2DArray, 0, InternalFormat.DepthComponent24, (uint)Size, (uint)Size, layers, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Set(TextureParameterName.TextureMinFilter, compares ? GLEnum.Linear : GLEnum.Nearest);
        Set(TextureParameterName.TextureMagFilter, compares ? GLEnum.Linear : GLEnum.Nearest);
        if (compares) Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);

        // Beyond the map's edge the sun always shines.
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToBorder);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2DArray, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
        return texture;

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2DArray, name, (int)value);
    }
}
