using System.Numerics;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>
/// The sun's shadow maps around an eye, each twice as wide as the last. Still things are drawn once: a frame only restores the spots
/// where moving things stood, draws those anew, and mends the places where a still thing came or went.
/// </summary>
internal sealed class SunShadow : IDisposable
{
    /// <summary>Depth of a map along the light, in metres; its middle moves in steps of an eighth of it.</summary>
    private const float Depth = 640;

    /// <summary>Sine of the sun's height below which shadows are no longer measured on the ground.</summary>
    private const float LowestSun = .2f;

    /// <summary>Sine of the least height that the sun counts as having, since the way to the ground would be endless below.</summary>
    private const float LeastHeight = .02f;

    private readonly GL gl;
    private readonly ShadowMap[] maps;
    private readonly ShadowPainter painter;
    private readonly RenderQuality quality;
    private readonly ShadowTextures textures;
    private readonly ShadowSpots outdated = new();

    /// <summary>The still things in the area that is being drawn again.</summary>
    private readonly List<MeshRenderer> touching = [];

    private Quaternion sunRotation;
    private Matrix4x4 toLight;
    private Vector2 middle;

    /// <summary>Metres along the light at which the maps' depth begins.</summary>
    private float depthStart;

    private int lastFrame = -1;

    public SunShadow(GL gl, ShadowPainter painter, RenderQuality quality)
    {
        (this.gl, this.painter, this.quality) = (gl, painter, quality);
        textures = new(gl, quality.ShadowSize, quality.Cascades);
        // The last map reaches as far as shadows do, each map before it half as far.
        maps = [.. Enumerable.Range(0, quality.Cascades).Select(index =>
            new ShadowMap(gl, painter, textures, index, quality.ShadowDistance / (1 << quality.Cascades - 1 - index)))];
    }

    public uint Texture => textures.Shown;

    /// <summary>The matrix from the world to the first map, from 0 to 1.</summary>
    public Matrix4x4 ToSun => toLight * Matrix4x4.CreateTranslation(-maps[0].Low.X, -maps[0].Low.Y, -depthStart)
        * Matrix4x4.CreateScale(1 / maps[0].Width, 1 / maps[0].Width, 1 / Depth);

    /// <summary>The middle of the shadows in the first map, and 1 / the distance there at which they have faded.</summary>
    public Vector4 End => new((middle - maps[0].Low) / maps[0].Width, maps[0].Width / quality.ShadowDistance, 0);

    public bool Fits(RenderQuality other) =>
        other.Cascades == quality.Cascades && other.ShadowSize == quality.ShadowSize
        && other.ShadowDistance == quality.ShadowDistance;

    public void Dispose()
    {
        foreach (var map in maps) map.Dispose();
        textures.Dispose();
    }

    /// <summary>Returns the way from the first map to another: the shift across and up, and the ratio of their widths.</summary>
    public Vector4 Cascade(int index)
    {
        if (index >= maps.Length) return default;
        var shift = (maps[0].Low - maps[index].Low) / maps[index].Width;
        return new(shift, maps[0].Width / maps[index].Width, 0);
    }

    /// <summary>Brings the maps up to date.</summary>
    /// <param name="focus">The place around which shadows are finest.</param>
    public void Draw(Light sun, Vector3 focus, ShadowCasters casters)
    {
        var rotation = sun.ShadowRotation ?? sun.Transform.Rotation;
        var redraws = sunRotation != rotation || lastFrame < Clock.Frame - 1;
        (sunRotation, lastFrame) = (rotation, Clock.Frame);
        if (redraws) toLight = AlongGround(Vector3.Transform(Vector3.UnitZ, rotation), Vector3.UnitY);
        var focusInLight = Vector3.Transform(focus, toLight);
        middle = new(focusInLight.X, focusInLight.Y);
        if (MathF.Abs(depthStart + Depth / 2 - focusInLight.Z) > Depth / 8)
        {
            depthStart = MathF.Round(focusInLight.Z / (Depth / 8)) * (Depth / 8) - Depth / 2;
            redraws = true;
        }
        painter.Begin();
        gl.Enable(EnableCap.ScissorTest);
        foreach (var map in maps) Draw(map, new(focusInLight.X, focusInLight.Y), casters, redraws);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>
    /// Returns the matrix from the world to the places on the ground where shadows fall, and to the distance along the light. A map
    /// laid out so is as fine along long evening shadows as it is across them.
    /// </summary>
    private static Matrix4x4 AlongGround(Vector3 light, Vector3 up)
    {
        var sunHeight = -Vector3.Dot(light, up);
        var horizontal = light + up * sunHeight;
        var length = horizontal.Length();
        var notUp = MathF.Abs(up.X) < .9f ? Vector3.UnitX : Vector3.UnitZ;
        var ahead = length > .01f ? horizontal / length : Vector3.Normalize(Vector3.Cross(up, notUp));
        var aside = Vector3.Cross(up, ahead);

        // Near the horizon shadows would grow without end, so the map gets coarser along them.
        var stretch = Math.Min(1, MathF.Max(MathF.Abs(sunHeight), LeastHeight) / LowestSun);
        ahead = ahead * stretch
            + up * (stretch * length / (sunHeight < 0 ? Math.Min(sunHeight, -LeastHeight) : Math.Max(sunHeight, LeastHeight)));
        return new(
            aside.X, ahead.X, light.X, 0,
            aside.Y, ahead.Y, light.Y, 0,
            aside.Z, ahead.Z, light.Z, 0,
            0, 0, 0, 1);
    }

    private void Draw(ShadowMap map, Vector2 eye, ShadowCasters casters, bool redraws)
    {
        redraws |= !map.Follow(eye);
        if (redraws) map.Centre(eye);
        painter.View = toLight * map.View(depthStart, Depth);
        if (redraws) RedrawStill(map, map.Whole, casters);
        else
        {
            outdated.Clear();
            foreach (var strip in map.EmptyAreas) outdated.Add(strip);
            foreach (var box in casters.Left) outdated.Add(map.AreaOf(box.Transformed(toLight)));
            for (var i = 0; i < outdated.Count; i++) RedrawStill(map, outdated[i], casters);
            foreach (var thing in casters.NewlyStill)
            {
                var spot = map.AreaOf(thing.MovementCheck.Bounds.Transformed(toLight));
                if (spot.IsEmpty) continue;
                map.BeginStill(spot);
                painter.Draw(thing);
            }
        }
        map.Restore();
        foreach (var thing in casters.Moving)
        {
            var spot = map.AreaOf(thing.Bounds.Transformed(toLight));
            if (spot.IsEmpty) continue;
            map.BeginLive(spot);
            painter.Draw(thing);
        }
        map.Show();
    }

    /// <summary>Clears an area of the kept map, and draws all still things there again.</summary>
    private void RedrawStill(ShadowMap map, PixelBox spot, ShadowCasters casters)
    {
        if (spot.IsEmpty) return;
        map.BeginStill(spot);
        painter.Clear();
        touching.Clear();
        foreach (var thing in casters.Still)
        {
            if (!map.AreaOf(thing.MovementCheck.Bounds.Transformed(toLight)).Touches(spot)) continue;
            touching.Add(thing);
            MeshBuffer.Expect(thing);
        }
        MeshBuffer.UploadNew(gl);
        foreach (var thing in touching) painter.Draw(thing);
    }
}
