using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Drawing;

/// <summary>
/// What happens to a picture once the world is in it: edges are softened, glowing things shine beyond themselves, colours are
/// graded, corners darken, and a smaller picture is stretched. All but the glow is one pass.
/// </summary>
internal sealed class Finishing(GL gl, Programs programs, TextureUnits textures, SurfaceState surface)
{
    /// <summary>Glow is worked out on a picture so many times smaller.</summary>
    private const int GlowShare = 4;

    private readonly Dictionary<int, ShaderProgram> finishes = [];
    private readonly ShaderProgram[] glows = new ShaderProgram[3];
    private readonly uint nothing = gl.GenVertexArray();
    private TargetBuffer? glow, blurred;
    private ShaderProgram? copy;

    /// <summary>Whether a camera's picture needs finishing at all.</summary>
    public bool Wants(Camera camera, RenderQuality quality) =>
        quality.Scale < 1 || camera.SmoothEdges && quality.SmoothEdges || camera.Effects && (quality.Effects || RenderSettings.Grading is not null);

    /// <summary>Covers the whole picture with one triangle.</summary>
    public void Cover()
    {
        gl.BindVertexArray(nothing);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    public void Finish(TargetBuffer from, TargetBuffer to, Camera camera, RenderQuality quality)
    {
        surface.Blend(BlendMode.Solid);
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        var effects = camera.Effects && quality.Effects;
        var blooms = effects && RenderSettings.Bloom > 0;
        if (blooms) Glow(from);
        var grading = camera.Effects ? RenderSettings.Grading : null;
        var smooth = camera.SmoothEdges && quality.SmoothEdges;
        var stretched = from.Width != to.Width || from.Height != to.Height;
        var program = Program(smooth, blooms, effects && RenderSettings.Vignette > 0, grading is not null, stretched);
        to.Bind();
        program.Use();
        textures.Bind(1, from.Colour);
        if (blooms) textures.Bind(2, glow!.Colour);
        if (grading is not null) textures.Bind(3, grading);
        gl.Uniform3(program.Place("strength"), RenderSettings.Bloom, RenderSettings.Vignette, grading?.Height ?? 0);
        Cover();
    }

    public void Copy(Texture from, TargetBuffer to, Material? through)
    {
        surface.Depth(DepthUse.None);
        surface.Faces(Facing.Both);
        to.Bind();
        if (through is not null && programs.Of(through, null, many: false, shaded: false) is { } program)
        {
            through.Texture = from;
            program.Use();
            program.Apply(textures, through, null);
            surface.Blend(through.Blend);
        }
        else
        {
            copy ??= programs.Own("copy.glsl");
            copy.Use();
            gl.Uniform1(copy.Place("_MainTexture"), 1);
            textures.Bind(1, from);
            surface.Blend(BlendMode.Solid);
        }
        Cover();
    }

    private ShaderProgram Program(bool smooth, bool glow, bool vignette, bool graded, bool stretched)
    {
        var key = (smooth ? 1 : 0) | (glow ? 2 : 0) | (vignette ? 4 : 0) | (graded ? 8 : 0) | (stretched ? 16 : 0);
        if (finishes.TryGetValue(key, out var program)) return program;
        List<string> switches = [];
        if (smooth) switches.Add("SMOOTH");
        if (glow) switches.Add("GLOW");
        if (vignette) switches.Add("VIGNETTE");
        if (graded) switches.Add("GRADED");
        if (stretched) switches.Add("STRETCHED");
        program = programs.Own("finish.glsl", [.. switches]);
        program.Use();
        gl.Uniform1(program.Place("world"), 1);
        gl.Uniform1(program.Place("glow"), 2);
        gl.Uniform1(program.Place("grading"), 3);
        return finishes[key] = program;
    }

    private void Glow(TargetBuffer from)
    {
        var (width, height) = (Math.Max(1, from.Width / GlowShare), Math.Max(1, from.Height / GlowShare));
        if (glow is null || glow.Width != width || glow.Height != height)
        {
            glow?.Dispose();
            blurred?.Dispose();
            (glow, blurred) = (new(gl, width, height, deep: false), new(gl, width, height, deep: false));
        }
        Pass(0, "GATHER", from, glow);
        Pass(1, "ACROSS", glow, blurred!);
        Pass(2, "UP", blurred!, glow);
    }

    private void Pass(int index, string part, TargetBuffer from, TargetBuffer to)
    {
        if (glows[index] is not { } program)
        {
            glows[index] = program = programs.Own("glow.glsl", part);
            program.Use();
            gl.Uniform1(program.Place("world"), 1);
        }
        to.Bind();
        program.Use();
        textures.Bind(1, from.Colour);
        Cover();
    }
}
