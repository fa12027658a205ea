using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Draws interfaces: in order, sharp, each piece within its clip rectangle.</summary>
internal sealed unsafe class CanvasPainter(
    GL gl, ShaderVariants programs, TextureUnits textures, SurfaceState surface, SceneBlock scene)
{
    private static readonly PropertyId MainTexture = "_MainTexture";
    private readonly ValueBlock textureValues = new();
    private Material? defaultMaterial;

    public void Draw(CanvasBatch canvas, TargetBuffer target)
    {
        if (canvas.Commands.IsEmpty) return;
        target.Bind();
        scene.FillForPixels(new(target.Width, target.Height));
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        if (canvas.DeviceData is not CanvasBuffer buffer) canvas.DeviceData = buffer = new(gl);
        buffer.Refresh(canvas);
        gl.Enable(EnableCap.ScissorTest);
        foreach (var command in canvas.Commands) Draw(command, target);
        gl.Disable(EnableCap.ScissorTest);
    }

    private void Draw(in CanvasCommand command, TargetBuffer target)
    {
        var material = command.Material ?? (defaultMaterial ??= new(Shader.Find("Sprites/Default")));
        if (command.Texture is not null) textureValues.Set(MainTexture, command.Texture);
        var values = command.Texture is null ? null : textureValues;
        if (programs.Of(material, values, instanced: false, takesShadows: false) is not { } program) return;
        int left = ToPixel(command.Clip.Left, target.Width), right = ToPixel(command.Clip.Right, target.Width);
        int low = ToPixel(command.Clip.Low, target.Height), high = ToPixel(command.Clip.High, target.Height);
        if (right <= left || high <= low) return;
        gl.Scissor(left, low, (uint)(right - left), (uint)(high - low));
        program.Use();
        program.Apply(textures, material, values);
        program.SetPlacement(System.Numerics.Matrix4x4.Identity);
        surface.Blend(material.Blend);
        gl.DrawElements(
            PrimitiveType.Triangles, (uint)command.IndexCount, DrawElementsType.UnsignedInt, (void*)(command.FirstIndex * 4));

        static int ToPixel(float edge, int size) => (int)MathF.Round(Math.Clamp(edge, 0, size));
    }
}
