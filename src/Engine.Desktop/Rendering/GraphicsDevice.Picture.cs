using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

internal sealed unsafe partial class GraphicsDevice
{
    /// <summary>Converts depths from 0 to 1 into those from -1 to 1 that OpenGL wants.</summary>
    private static readonly Matrix4x4 ToOpenGL = Matrix4x4.CreateScale(1, 1, 2) * Matrix4x4.CreateTranslation(0, 0, -1);

    /// <summary>Metres from a camera that looks along the ground to what its picture is taken to be about.</summary>
    private const float FocusDistance = 7;

    /// <summary>Height of people's chests in metres, which cameras look at.</summary>
    private const float ChestHeight = 1.5f;

    /// <summary>Sine of the angle from which on a camera looks at the ground and not along it.</summary>
    private const float SteepSine = .5f;

    /// <summary>
    /// Fewest triangles that a software renderer is handed at once. It first sorts triangles on one core and then fills them on all: to
    /// do both at the same time, it gets the next portion as soon as the last one is filled. Smaller portions would cost more than they
    /// save.
    /// </summary>
    private const int PortionTriangles = 600;

    /// <summary>The fence that signals that the last portion is filled.</summary>
    private nint portionFence;

    /// <summary>Triangles of the frame that the software renderer has been handed so far.</summary>
    private int trianglesHandedOver;

    /// <summary>The part of the present picture in which something may glow.</summary>
    private PixelBox glowingArea;

    /// <summary>The matrix from the world to the present picture.</summary>
    private Matrix4x4 toScreen;

    /// <summary>The place from which the present picture is seen.</summary>
    private Vector3 eye;

    /// <summary>Size in pixels of the present picture, before it is stretched.</summary>
    private (int Width, int Height) canvasSize;

    /// <summary>The shadows of the frame's own pictures.</summary>
    private SunShadow? frameShadow;

    /// <summary>The shadows of pictures that the game asks for, whose cameras stand elsewhere.</summary>
    private SunShadow? onDemandShadow;

    private ShaderProgram? programInUse;

    /// <param name="onDemand">Whether the game asked for this picture beside the frame's own, so that it uses nothing of the last frame.</param>
    private void Draw(Camera camera, TargetBuffer target, bool onDemand)
    {
        FinishWorld();
        Camera.RaiseBeforeDraw(camera);
        var quality = RenderSettings.Quality;
        var needsFinishing = PostProcessing.IsNeeded(camera, quality);
        var scale = !needsFinishing ? 1 : ReferenceEquals(target, screen) ? quality.Scale * camera.Scale : camera.Scale;
        int width = Scaled(target.Width), height = Scaled(target.Height);
        var drawn = needsFinishing ? targetPool.Take(width, height) : target;

        var toScreen = camera.View * camera.ProjectionFor(target.Width, target.Height);
        var sun = Light.Sun;
        var hasShadow = sun is { ShadowStrength: > 0 } && quality is { ShadowDistance: > 0, Cascades: > 0 };
        var needsPrograms = programs.Use(
            hasShadow ? quality.Cascades : 0, quality.ShadowSize, quality.SoftShadows, misty: RenderSettings.MistDensity > 0);
        list.Collect(camera, new(toScreen), bodies, hasShadow ? quality.ShadowDistance : 0);
        if (beginsScene || needsPrograms) RequestPrograms();
        bodies.Pose();
        var shadow = hasShadow ? Shadow(camera, sun!, quality, onDemand || !ReferenceEquals(target, screen)) : null;
        FinishPainting();
        scene.Fill(camera, toScreen * ToOpenGL, new(width, height), sun, shadow);

        (glowingArea, this.toScreen, eye, canvasSize) = (default, toScreen, camera.Transform.Position, (width, height));
        drawn.Bind();
        if (camera.HiddenLowerShare > 0)
        {
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor(0, (int)(camera.HiddenLowerShare * height), (uint)width, (uint)height);
        }
        Clear(camera);
        programInUse = null;
        Upload();
        DrawWorld(camera);
        gl.Disable(EnableCap.ScissorTest);
        if (needsFinishing) unfinished = (drawn, target, camera, quality);
        if (!ReferenceEquals(target, screen)) FinishWorld();

        // The rest is filled while the next frame begins.
        if (IsSoftware) Flush();
        Camera.RaiseAfterDraw(camera);

        int Scaled(int size) => Math.Max(1, (int)MathF.Round(size * scale));
    }

    /// <summary>
    /// Draws things that hide much first, and the ground and all behind it last. A software renderer gets ground, sky and scenery
    /// first: they are most of the pixels but few of the vertices, and are filled while the other vertices are still computed.
    /// </summary>
    private void DrawWorld(Camera camera)
    {
        var groundFirst = IsSoftware && list.Ground.Count > 0;
        if (!groundFirst) DrawAll(list.Solid);
        DrawAll(list.Ground);
        if (camera.Clear == ClearMode.Sky && RenderSettings.Sky is { } sky) DrawSky(sky);
        DrawAll(list.Scenery);
        if (groundFirst)
        {
            HandOver();
            DrawAll(list.Solid);
        }
        DrawAll(list.Blended);
    }

    private SunShadow Shadow(Camera camera, Light sun, RenderQuality quality, bool onDemand)
    {
        ref var shadow = ref onDemand ? ref onDemandShadow : ref frameShadow;
        if (shadow is null || !shadow.Fits(quality))
        {
            shadow?.Dispose();
            shadow = new(gl, shadowPainter, quality);
        }
        casters.Update();
        shadow.Draw(sun, FindFocus(camera, quality.ShadowDistance / 2), casters);
        gl.ActiveTexture(TextureUnit.Texture0 + ShaderProgram.ShadowUnit);
        gl.BindTexture(TextureTarget.Texture2DArray, shadow.Texture);
        return shadow;
    }

    /// <summary>Returns the place on the ground that a picture is about. It stays the same while the camera circles around a person.</summary>
    private static Vector3 FindFocus(Camera camera, float maxDistance)
    {
        var (eye, forward, up) = (camera.Transform.Position, camera.Transform.Forward, Vector3.UnitY);
        var height = Vector3.Dot(eye, up) - RenderSettings.GroundHeight;
        var descent = -Vector3.Dot(forward, up);
        var distance = (height - ChestHeight) / descent;
        var focus = eye + forward * (distance > 0 && (distance < maxDistance || descent > SteepSine) ? distance : FocusDistance);
        return focus - up * (Vector3.Dot(focus, up) - RenderSettings.GroundHeight);
    }

    private void Clear(Camera camera)
    {
        surface.Depth(DepthUse.Write);
        var mask = ClearBufferMask.DepthBufferBit;
        if (camera.Clear == ClearMode.Colour || RenderSettings.Sky is null)
        {
            var colour = camera.Clear == ClearMode.Colour ? camera.Background : RenderSettings.FogColour;
            gl.ClearColor(colour.R, colour.G, colour.B, colour.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        gl.Clear(mask);
    }

    private void Upload()
    {
        foreach (var item in list.Ground) MeshBuffer.Expect(item.Thing);
        foreach (var item in list.Solid) MeshBuffer.Expect(item.Thing);
        MeshBuffer.UploadNew(gl);
        if (list.Copies.Count > 0) copies.Fill<Matrix4x4>(CollectionsMarshal.AsSpan(list.Copies));
        if (list.Shapes.IndexCount == 0) return;
        gl.BindVertexArray(batchArray);
        batchVertices.Fill(list.Shapes.Vertices);
        batchIndices.Fill(list.Shapes.Indices);
    }

    private void DrawAll(List<DrawItem> items)
    {
        var all = CollectionsMarshal.AsSpan(items);
        for (var i = 0; i < all.Length; i++)
        {
            ref var item = ref all[i];
            NoteGlow(item);

            // Neighbours that were built for this picture and look alike are drawn as one.
            while (item.IndexCount > 0 && i + 1 < all.Length && item.IsFollowedBy(all[i + 1]))
            {
                item.IndexCount += all[++i].IndexCount;
                NoteGlow(all[i]);
            }
            Draw(item);
            if (IsSoftware && Triangles - trianglesHandedOver >= PortionTriangles && HasFilled) HandOver();
        }
    }

    private void HandOver()
    {
        if (portionFence != 0) gl.DeleteSync(portionFence);
        portionFence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        Flush();
        trianglesHandedOver = Triangles;
    }

    private void Flush()
    {
        RenderPassGuard.Close(gl);
        gl.Flush();
    }

    private bool HasFilled => portionFence == 0 || gl.ClientWaitSync(portionFence, 0u, 0) != GLEnum.TimeoutExpired;

    /// <summary>Notes which part of the picture may shine beyond itself.</summary>
    private void NoteGlow(in DrawItem item)
    {
        if (item.Material.Blend == BlendMode.Additive || item.Material.HasKeyword("_EMISSION"))
            glowingArea = glowingArea.With(
                PixelBox.Of(item.Thing.Bounds, toScreen, canvasSize.Width, canvasSize.Height, PostProcessing.GlowReach));
    }

    private void Draw(in DrawItem item)
    {
        var thing = item.Thing;
        var overrides = thing.Values;
        if (programs.Of(item.Material, overrides, item.IsInstanced, thing.TakesShadows) is not { } program) return;
        UseMaterial(item.Material, program, overrides);
        Draws++;
        if (item.Copies > 1) instancedDraws++;
        switch (thing)
        {
            case MeshRenderer { Mesh: { } mesh }:
                var buffer = MeshBuffer.Of(gl, mesh);
                if (item.Copies > 1)
                {
                    Triangles += buffer.Triangles(item.Part) * item.Copies;
                    surface.Faces(item.Material.Faces);
                    buffer.DrawInstances(item.Part, item.Copies, copies.Name, item.FirstCopy);
                    return;
                }
                var toWorld = thing.Transform.ToWorld;
                if (!item.IsInstanced) program.SetPlacement(toWorld);
                surface.Faces(item.Material.Faces, toWorld.GetDeterminant() < 0);
                Triangles += buffer.DrawVisible(
                    item.Part, new(toWorld * toScreen), Vector3.Transform(eye, thing.Transform.ToLocal), thing.ShownWithin,
                    item.IsInstanced ? (copies.Name, item.FirstCopy) : null);
                break;
            case CrowdRenderer { Mesh: { } mesh }:
                var crowdMesh = MeshBuffer.Of(gl, mesh);
                Triangles += crowdMesh.Triangles(item.Part) * item.Copies;
                surface.Faces(item.Material.Faces);
                crowdMesh.DrawInstances(item.Part, item.Copies, copies.Name, item.FirstCopy);
                break;
            case SkinnedMeshRenderer body when bodies.Bind(body) is { } posed:
                program.SetPlacement(Matrix4x4.Identity);
                surface.Faces(item.Material.Faces);
                var coarse = item.Distance > RenderSettings.Quality.FineReach * body.Mesh!.Bounds.Size.Y * body.Transform.Scale.Y;
                Triangles += posed.Triangles(item.Part, coarse);
                posedParts++;
                posed.Draw(item.Part, coarse);
                break;
            case BatchRenderer when item.IndexCount > 0:
                program.SetPlacement(Matrix4x4.Identity);
                surface.Faces(item.Material.Faces);
                Triangles += item.IndexCount / 3;
                gl.BindVertexArray(batchArray);
                gl.DrawElements(
                    PrimitiveType.Triangles, (uint)item.IndexCount, DrawElementsType.UnsignedInt, (void*)(item.FirstIndex * 4));
                break;
        }
    }

    private void UseMaterial(Material material, ShaderProgram program, ValueBlock? overrides)
    {
        if (!ReferenceEquals(program, programInUse))
        {
            programInUse = program;
            shaderChanges++;
            program.Use();
        }
        program.Apply(textures, material, overrides);
        surface.Blend(material.Blend);
        surface.Depth(material.DepthUse);
    }

    private void DrawSky(Material sky)
    {
        if (programs.Of(sky, null, instanced: false, takesShadows: false) is not { } program) return;
        UseMaterial(sky, program, null);
        surface.Depth(DepthUse.Test);
        surface.Faces(Facing.Both);
        postProcessing.DrawFineGrid();
    }
}
