using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

internal sealed unsafe partial class GraphicsDevice
{
    /// <summary>Frames for which a driver can compile a shader on other threads before it is waited for.</summary>
    private const int RequestsAhead = 8;

    private readonly Queue<(Shader Shader, ShaderProgram Program, bool IsInstanced)> requested = [];

    /// <summary>A triangle without size that has what most meshes have.</summary>
    private readonly Mesh warmedMesh = new("Warmed") { Positions = new Vector3[3], Uv1 = [Vector4.One, Vector4.One, Vector4.One], Triangles = [0, 1, 2] };

    /// <summary>Number of shaders in <see cref="Shader.All"/> that have been looked at.</summary>
    private int warmedShaders;

    /// <summary>Number of <see cref="deferredVariants"/> that have been looked at.</summary>
    private int preparedVariants;
    private IReadOnlyList<string>? deferredVariants;

    /// <summary>Whether the frame's picture is the scene's first.</summary>
    private bool beginsScene;

    /// <summary>Whether everything that the scene will need has been compiled.</summary>
    public bool IsPrepared => programs.IsPrepared && ReferenceEquals(deferredVariants, Shader.DeferredVariants);

    /// <summary>
    /// Compiles what will be needed only later by drawing it once with no size, one shader a frame: effects, which first appear in the
    /// middle of a fight, and the forms that the scene has asked for.
    /// </summary>
    private void WarmNext()
    {
        if (RequestNext() is { } next)
        {
            requested.Enqueue(next);
            if (requested.Count < RequestsAhead) return;
        }
        if (requested.TryDequeue(out var due))
        {
            if (due.Program.IsUsable) Warm(due.Shader, due.Program, due.IsInstanced);
            return;
        }
        postProcessing.Prepare();
        programs.IsPrepared = true;
    }

    /// <summary>Begins to compile the next shader that isn't known yet. Returns null when there is none.</summary>
    private (Shader Shader, ShaderProgram Program, bool IsInstanced)? RequestNext()
    {
        while (warmedShaders < Shader.All.Count)
        {
            var shader = Shader.All[warmedShaders++];
            var before = programs.Compiled;
            if (shader.Blend == BlendMode.Solid || programs.Request(new(shader), null, instanced: false, takesShadows: true) is not { } program) continue;
            if (programs.Compiled > before) return (shader, program, false);
        }
        while (preparedVariants < deferredVariants!.Count)
        {
            if (deferredVariants[preparedVariants++].Split(':') is not [var name, var form] || Shader.Find(name) is not { } shader) continue;
            if (programs.Prepare(shader, form) is { } program) return (shader, program, form.Contains(ShaderVariants.Instanced));
        }
        return null;
    }

    /// <summary>
    /// Begins to compile all shaders of a picture before the first of them is used, since many drivers compile several at once. For the first
    /// picture of a scene, and for the first one with other shadows or another air.
    /// </summary>
    private void RequestPrograms()
    {
        foreach (var items in (ReadOnlySpan<List<DrawItem>>)[list.Ground, list.Scenery, list.Solid, list.Blended])
            foreach (var item in items) programs.Request(item.Material, item.Thing.Values, item.IsInstanced, item.Thing.TakesShadows);
    }

    /// <summary>
    /// Starts over for a scene with other needs, and returns whether it is one. Its first picture compiles much by itself, and shouldn't have
    /// to wait for more.
    /// </summary>
    private bool CheckSceneNeeds()
    {
        if (ReferenceEquals(deferredVariants, Shader.DeferredVariants)) return false;
        deferredVariants = Shader.DeferredVariants;
        (warmedShaders, preparedVariants, programs.IsPrepared) = (0, 0, false);
        return true;
    }

    private void Warm(Shader shader, ShaderProgram program, bool isInstanced)
    {
        // A software renderer compiles a shader for the kind of picture and of vertices with which it is drawn.
        (unfinished?.From ?? screen).Bind();
        programInUse = null;
        UseMaterial(new(shader), program, null);
        program.SetPlacement(Matrix4x4.Identity);
        surface.Faces(shader.Faces);
        if (isInstanced)
        {
            copies.Fill<Matrix4x4>([Matrix4x4.Identity]);
            MeshBuffer.Of(gl, warmedMesh).DrawInstances(0, 1, copies.Name, 0);
        }
        else if (shader.Blend == BlendMode.Solid)
        {
            var buffer = MeshBuffer.Of(gl, warmedMesh);
            buffer.Bind();
            buffer.Draw(0);
        }
        else
        {
            gl.BindVertexArray(batchArray);
            batchVertices.Fill<BatchVertex>([default, default, default]);
            batchIndices.Fill<int>([0, 1, 2]);
            gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        }
    }
}
