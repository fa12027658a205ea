using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// Finishes the picture of the world: softens edges, lets glowing things shine beyond themselves, grades colours and darkens the
/// corners. All but the glow is one pass. A smaller picture is stretched afterwards, because edges can only be softened while pixels
/// are as they were drawn.
/// </summary>
internal sealed class PostProcessing(GL gl, ShaderVariants programs, TextureUnits textures, SurfaceState surface)
{
    /// <summary>Distance in pixels that a glowing thing shines beyond its outline.</summary>
    public const int GlowReach = 36;

    /// <summary>Factor by which the picture is shrunk to compute the glow.</summary>
    private const int GlowShare = 8;

    /// <summary>Number of vertices in the grid that head.glsl lays over the picture for skies.</summary>
    private const int SkyVertices = 32 * 18 * 6;

    private readonly Dictionary<LastPass, ShaderProgram> finishes = [];
    private readonly ShaderProgram[] glows = new ShaderProgram[2];
    private readonly uint emptyArray = gl.GenVertexArray();
    private TargetBuffer? gathered, glow, unstretched;
    private ShaderProgram? copy;
    private int prepared;

    /// <summary>Whether a camera's picture needs finishing.</summary>
    public static bool IsNeeded(Camera camera, RenderQuality quality) =>
        quality.Scale < 1 || camera.Scale < 1 || NeedsPass(camera, quality);

    /// <summary>Covers the whole picture with one triangle.</summary>
    public void Cover()
    {
        gl.BindVertexArray(emptyArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>Covers the picture with many small triangles, so that slowly changing values can be computed for each vertex.</summary>
    public void DrawFineGrid()
    {
        gl.BindVertexArray(emptyArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, SkyVertices);
    }

    /// <param name="glowing">The part of the picture in which something may glow.</param>
    public void Finish(TargetBuffer from, TargetBuffer to, Camera camera, RenderQuality quality, PixelBox glowing)
    {
        surface.Blend(BlendMode.Solid);
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        if (!NeedsPass(camera, quality))
        {
            Stretch(from, to);
            return;
        }
        var effects = camera.Effects && quality.Effects;
        if (!effects || RenderSettings.Bloom <= 0) glowing = default;
        else if (glow is null) glowing = glowing.With(new(0, 0, 1, 1));   // creates the glow's targets before they are first needed
        gl.Enable(EnableCap.ScissorTest);
        if (!glowing.IsEmpty) Glow(from, glowing);
        var (width, height) = (from.Width, from.Height);
        var isStretched = width != to.Width || height != to.Height;
        (isStretched ? UnstretchedTarget(width, height) : to).Bind();

        // The rest of the picture consists of up to four boxes around the glowing one.
        var (left, low, right, high) = glowing;
        if (glowing.IsEmpty) Finish(from, camera, effects, glows: false, new(0, 0, width, height));
        else
        {
            Finish(from, camera, effects, glows: true, glowing);
            Finish(from, camera, effects, glows: false, new(0, 0, width, low));
            Finish(from, camera, effects, glows: false, new(0, high, width, height));
            Finish(from, camera, effects, glows: false, new(0, low, left, high));
            Finish(from, camera, effects, glows: false, new(right, low, width, high));
        }
        gl.Disable(EnableCap.ScissorTest);
        if (isStretched) Stretch(unstretched!, to);
    }

    /// <summary>Compiles what the first picture without a glow, or the first smaller one, will need.</summary>
    public void Prepare()
    {
        copy ??= programs.CompileOwn("copy.glsl");
        if (prepared == finishes.Count) return;
        foreach (var pass in finishes.Keys.ToArray()) Program(pass with { Glows = !pass.Glows });
        prepared = finishes.Count;
    }

    public void Copy(Texture from, TargetBuffer to, Material? through)
    {
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        to.Bind();
        if (through is not null && programs.Of(through, null, instanced: false, takesShadows: false) is { } program)
        {
            through.Texture = from;
            program.Use();
            program.Apply(textures, through, null);
            surface.Blend(through.Blend);
        }
        else
        {
            UseCopy();
            textures.Bind(1, from);
            surface.Blend(BlendMode.Solid);
        }
        Cover();
    }

    /// <summary>Whether a picture needs more than stretching.</summary>
    private static bool NeedsPass(Camera camera, RenderQuality quality) =>
        camera.SmoothEdges && quality.SmoothEdges
        || camera.Effects && (quality.Effects || RenderSettings.Grading is not null);

    private void Stretch(TargetBuffer from, TargetBuffer to)
    {
        to.Bind();
        UseCopy();
        textures.Bind(1, from.Colour);
        Cover();
    }

    private void UseCopy()
    {
        copy ??= programs.CompileOwn("copy.glsl");
        copy.Use();
        gl.Uniform1(copy.LocationOf("_MainTexture"), 1);
    }

    private TargetBuffer UnstretchedTarget(int width, int height)
    {
        if (unstretched is not null && unstretched.Width == width && unstretched.Height == height) return unstretched;
        unstretched?.Dispose();
        return unstretched = new(gl, width, height, hasDepth: false);
    }

    private void Finish(TargetBuffer from, Camera camera, bool effects, bool glows, PixelBox part)
    {
        if (part.IsEmpty) return;
        LimitTo(part);
        var grading = camera.Effects ? RenderSettings.Grading : null;
        var program = Program(new(
            camera.SmoothEdges && RenderSettings.Quality.SmoothEdges, glows, effects && RenderSettings.Vignette > 0, grading is not null));
        program.Use();
        textures.Bind(1, from.Colour);
        if (glows) textures.Bind(2, glow!.Colour);
        if (grading is not null) textures.Bind(3, grading);
        gl.Uniform3(program.LocationOf("strength"), RenderSettings.Bloom, RenderSettings.Vignette, grading?.Height ?? 0);
        Cover();
    }

    private void LimitTo(PixelBox part) =>
        gl.Scissor(part.Left, part.Low, (uint)(part.Right - part.Left), (uint)(part.High - part.Low));

    private ShaderProgram Program(LastPass pass)
    {
        if (finishes.TryGetValue(pass, out var program)) return program;
        List<string> switches = [];
        if (pass.SoftensEdges) switches.Add("SMOOTH");
        if (pass.Glows) switches.Add("GLOW");
        if (pass.DarkensCorners) switches.Add("VIGNETTE");
        if (pass.Grades) switches.Add("GRADED");
        program = programs.CompileOwn("finish.glsl", [.. switches]);
        program.Use();
        gl.Uniform1(program.LocationOf("world"), 1);
        gl.Uniform1(program.LocationOf("glow"), 2);
        gl.Uniform1(program.LocationOf("grading"), 3);
        return finishes[pass] = program;
    }

    private void Glow(TargetBuffer from, PixelBox part)
    {
        var (width, height) = (Math.Max(1, from.Width / GlowShare), Math.Max(1, from.Height / GlowShare));
        if (glow is null || glow.Width != width || glow.Height != height)
        {
            gathered?.Dispose();
            glow?.Dispose();
            (gathered, glow) = (new(gl, width, height, hasDepth: false), new(gl, width, height, hasDepth: false));
        }
        // The margin is as wide as the glow reaches; without it, remains of earlier frames would be taken in.
        const int Margin = 4;
        LimitTo(new(
            Math.Max(0, part.Left / GlowShare - Margin), Math.Max(0, part.Low / GlowShare - Margin),
            Math.Min(width, part.Right / GlowShare + Margin), Math.Min(height, part.High / GlowShare + Margin)));
        Pass(0, "GATHER", from, gathered!);
        Pass(1, "SPREAD", gathered!, glow);
    }

    private void Pass(int index, string part, TargetBuffer from, TargetBuffer to)
    {
        if (glows[index] is not { } program)
        {
            glows[index] = program = programs.CompileOwn("glow.glsl", part);
            program.Use();
            gl.Uniform1(program.LocationOf("world"), 1);
        }
        to.Bind();
        program.Use();
        textures.Bind(1, from.Colour);
        Cover();
    }

    /// <summary>What the last pass over a part of the picture does.</summary>
    private readonly record struct LastPass(bool SoftensEdges, bool Glows, bool DarkensCorners, bool Grades);
}
