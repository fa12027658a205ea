using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Drawing;

/// <summary>Draws how far away things are, and nothing else.</summary>
internal sealed unsafe class ShadowPainter(GL gl, Programs programs, SurfaceState surface, PosedBodies bodies)
{
    private readonly ShaderProgram depth = programs.Own("depth.glsl");
    private int view = -1;

    public void Begin(in Matrix4x4 toMap)
    {
        if (view < 0) view = depth.Place("view");
        depth.Use();
        fixed (Matrix4x4* first = &toMap) gl.UniformMatrix4(view, 1, false, (float*)first);
        surface.Blend(BlendMode.Solid);
        surface.Depth(DepthUse.Write);
    }

    public void Draw(Renderer thing)
    {
        if (thing is MeshRenderer { Mesh: { } mesh })
        {
            var place = thing.Transform.ToWorld;
            depth.Stand(place);
            Draw(thing, MeshBuffer.Of(gl, mesh), place.GetDeterminant() < 0);
        }
        else if (thing is SkinnedMeshRenderer body && bodies.Bind(body) is { } buffer)
        {
            depth.Stand(Matrix4x4.Identity);
            Draw(thing, buffer, mirrored: false);
        }
    }

    private void Draw(Renderer thing, MeshBuffer buffer, bool mirrored)
    {
        if (thing is MeshRenderer) buffer.Bind();
        var parts = Math.Min(buffer.Parts, thing.Materials.Length);
        for (var part = 0; part < parts; part++)
        {
            if (thing.Materials[part] is not { Blend: BlendMode.Solid, Shader: { } shader }) continue;

            // The far sides throw the shadows: then no surface shades itself by a rounding error.
            surface.Faces(shader.Faces == Facing.Both ? Facing.Both : Facing.Back, mirrored);
            buffer.Draw(part);
        }
    }
}
