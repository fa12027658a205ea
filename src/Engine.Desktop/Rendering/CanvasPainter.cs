using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Draws interfaces: in order, sharp, each piece within its clip rectangle.</summary>
internal sealed unsafe class CanvasPainter(
    GL gl, ShaderVariants programs, TextureUnits textures, SurfaceState surface, SceneBlock scene)
{
    private static readonly PropertyId MainTexture = "_MainTexture";
    private readonly ValueBlock own = new();
    private Material? plain;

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
        var material = command.Material ?? (plain ??= new(Shader.Find("Sprites/Default")));
        if (command.Texture is not null) own.Set(MainTexture, command.Texture);
        var values = command.Texture is null ? null : own;
        if (programs.Of(material, values, many: false, shaded: false) is not { } program) return;
        int left = Within(command.Clip.Left, target.Width), right = Within(command.Clip.Right, target.Width);
        int low = Within(command.Clip.Low, target.Height), high = Within(command.Clip.High, target.Height);
        if (right <= left || high <= low) return;
        gl.Scissor(left, low, (uint)(right - left), (uint)(high - low));
        program.Use();
        program.Apply(textures, material, values);
        program.SetPlacement(System.Numerics.Matrix4x4.Identity);
        surface.Blend(material.Blend);
        gl.DrawElements(
            PrimitiveType.Triangles, (uint)command.IndexCount, DrawElementsType.UnsignedInt, (void*)(command.FirstIndex * 4));

        static int Within(float edge, int size) => (int)MathF.Round(Math.Clamp(edge, 0, size));
    }
}
