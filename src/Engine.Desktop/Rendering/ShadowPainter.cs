using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Draws only the depth of things, for shadow maps.</summary>
internal sealed unsafe class ShadowPainter(
    GL gl, ShaderVariants programs, SurfaceState surface, PosedBodies bodies, TextureUnits textures)
{
    private const int FilmUnit = ShaderProgram.ShadowUnit + 1;
    private static readonly PropertyId Film = "_Film";
    private readonly ShaderProgram depthProgram = programs.CompileOwn("depth.glsl"), copyProgram = programs.CompileOwn("depth-copy.glsl"),
        crowdProgram = programs.CompileOwn("depth.glsl", "INSTANCED", "FILMED");
    private readonly StreamBuffer crowdCopies = new(gl, BufferTargetARB.ArrayBuffer);
    private readonly uint emptyArray = gl.GenVertexArray();
    private Matrix4x4 view;
    private ShaderProgram? programInUse;

    /// <summary>Number of things drawn so far.</summary>
    public int Count { get; private set; }

    /// <summary>The matrix from the world to the picture that is drawn next.</summary>
    public Matrix4x4 View
    {
        set
        {
            view = value;
            programInUse = null;
        }
    }

    /// <summary>Call this before each picture's shadows: other painters have changed the program in use since.</summary>
    public void Begin() => programInUse = null;

    public void Clear()
    {
        surface.Depth(DepthUse.Write);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Copies depths from a kept map by drawing them, since a plain copy would wait for the last frame.</summary>
    public void Copy(uint from, int layer, int right, int up)
    {
        if (programInUse != copyProgram)
        {
            programInUse = copyProgram;
            copyProgram.Use();
            surface.Blend(BlendMode.Solid);
            surface.Depth(DepthUse.Write);
            surface.Faces(Facing.Both);
        }
        gl.ActiveTexture(TextureUnit.Texture0 + ShaderProgram.ShadowUnit);
        gl.BindTexture(TextureTarget.Texture2DArray, from);
        gl.Uniform3(copyProgram.LocationOf("shift"), right, up, layer);
        gl.DepthFunc(DepthFunction.Always);
        gl.BindVertexArray(emptyArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    public void Draw(Renderer thing)
    {
        Count++;
        if (thing is CrowdRenderer crowd)
        {
            Draw(crowd);
            return;
        }
        Begin(depthProgram);
        if (thing is MeshRenderer { Mesh: { } mesh })
        {
            var toWorld = thing.Transform.ToWorld;
            depthProgram.SetPlacement(toWorld);
            Draw(thing, MeshBuffer.Of(gl, mesh), toWorld.GetDeterminant() < 0);
        }
        else if (thing is SkinnedMeshRenderer body && bodies.Bind(body) is { } buffer)
        {
            depthProgram.SetPlacement(Matrix4x4.Identity);
            Draw(thing, buffer, mirrored: false);
        }
    }

    private void Draw(CrowdRenderer crowd)
    {
        if (crowd.Material?.GetTexture(Film) is not { } film) return;
        Begin(crowdProgram);
        gl.Uniform1(crowdProgram.LocationOf("_Film"), FilmUnit);
        textures.Bind(FilmUnit, film);
        crowdCopies.Fill(crowd.Copies);
        surface.Faces(Facing.Back);
        MeshBuffer.Of(gl, crowd.Mesh!).DrawInstances(0, crowd.Count, crowdCopies.Name, 0, coarse: true);
    }

    private void Begin(ShaderProgram program)
    {
        if (programInUse == program) return;
        programInUse = program;
        program.Use();
        fixed (Matrix4x4* first = &view) gl.UniformMatrix4(program.LocationOf("view"), 1, false, (float*)first);
        surface.Blend(BlendMode.Solid);
        surface.Depth(DepthUse.Write);
    }

    private void Draw(Renderer thing, MeshBuffer buffer, bool mirrored)
    {
        if (thing is MeshRenderer) buffer.Bind();
        var parts = Math.Min(buffer.Parts, thing.Materials.Length);
        for (var part = 0; part < parts; part++)
        {
            if (thing.Materials[part] is not { Blend: BlendMode.Solid, Shader: not null } material) continue;

            // The far sides throw the shadows, so that no surface shades itself by a rounding error.
            surface.Faces(material.Faces == Facing.Both ? Facing.Both : Facing.Back, mirrored);
            buffer.Draw(part, coarse: true);
        }
    }
}
