using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Remembers which texture is bound to which unit, so that none is bound twice.</summary>
internal sealed class TextureUnits(GL gl, bool isSoftware)
{
    private readonly uint[] bound = new uint[16];

    public void Bind(int unit, Texture texture)
    {
        if (texture is RenderTarget target)
        {
            if (target.DeviceData is TargetBuffer buffer) Bind(unit, buffer.Colour);
            else Bind(unit, Texture.White);
            return;
        }
        if (texture.DeviceData is not TextureBuffer textureBuffer) texture.DeviceData = textureBuffer = new(gl, isSoftware);
        Bind(unit, textureBuffer.Name);
        textureBuffer.Refresh(texture, unit);
    }

    public void Bind(int unit, uint name)
    {
        if (bound[unit] == name) return;
        bound[unit] = name;
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, name);
    }

    /// <summary>Call this when other code may have bound textures.</summary>
    public void Forget() => Array.Clear(bound);
}
