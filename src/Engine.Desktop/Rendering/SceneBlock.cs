using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Graphics;
using Engine.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Rendering;

/// <summary>Fills the uniform block "Scene" of head.glsl, value for value.</summary>
internal sealed class SceneBlock(GL gl)
{
    private const int MaxLamps = 8;

    /// <summary>Factor that turns a sun's intensity, which was chosen by eye, into the light that shaders add up.</summary>
    private const float SunFactor = 2.3f;

    /// <summary>Does for light from everywhere what <see cref="SunFactor"/> does for the sun's.</summary>
    private const float AmbientFactor = 1.7f;

    /// <summary>Does for point lights what <see cref="SunFactor"/> does for the sun's.</summary>
    private const float LampFactor = 2.3f;

    /// <summary>Brightness of the picture at an exposure of 1.</summary>
    private const float FilmSpeed = .72f;

    /// <summary>Metres by which a lamp of another rank seems nearer or farther: more than any scene measures.</summary>
    private const float RankHandicap = 1e4f;

    private readonly StreamBuffer buffer = new(gl, BufferTargetARB.UniformBuffer);
    private readonly List<(float Weight, Light Light)> candidates = [];

    /// <summary>Fills the block for a camera's view, with its light and air.</summary>
    public void Fill(Camera camera, in Matrix4x4 toScreen, Vector2 size, Light? sun, SunShadow? shadow)
    {
        Values values = default;
        values.ToScreen = toScreen;
        Matrix4x4.Invert(toScreen, out values.FromScreen);
        var eye = camera.Transform;
        values.Eye = new(eye.Position, Clock.ToShaderTime(Clock.Now));
        values.Ahead = new(eye.Forward, 0);
        values.Up = new(Vector3.UnitY, RenderSettings.Exposure * FilmSpeed);
        if (sun is not null)
        {
            values.SunWay = new(-sun.Transform.Forward, RenderSettings.SunGlow);
            values.SunLight = new(ToVector(sun.Colour) * sun.Intensity * SunFactor, sun.ShadowStrength);
        }
        else values.SunWay = new(Vector3.UnitY, 0);
        if (shadow is not null)
        {
            values.ToSun = shadow.ToSun;
            for (var i = 0; i < 4; i++) values.Cascades[i] = shadow.Cascade(i);
            values.ShadeEnd = shadow.End;
        }
        values.SkyLight = new(ToLinear(RenderSettings.AmbientSky) * AmbientFactor, 0);
        values.SideLight = new(ToLinear(RenderSettings.AmbientSide) * AmbientFactor, 0);
        values.EarthLight = new(ToLinear(RenderSettings.AmbientGround) * AmbientFactor, 0);
        values.Haze = new(ToLinear(RenderSettings.FogColour), RenderSettings.FogDensity);
        values.Zenith = new(ToLinear(RenderSettings.SkyColour), RenderSettings.FogThinning);
        values.Picture = new(size, 1 / size.X, 1 / size.Y);
        values.Development = RenderSettings.Tone;
        values.Mist = new(RenderSettings.MistDensity, 1 / RenderSettings.MistHeight, 0, RenderSettings.DarkDesaturation);
        ChooseLamps(eye.Position, ref values.Lamps);
        Send(values);
    }

    /// <summary>Fills the block for a flat picture in pixels, such as the interface.</summary>
    public void FillForPixels(Vector2 size)
    {
        Values values = default;
        values.ToScreen = Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        values.Eye.W = Clock.ToShaderTime(Clock.Now);
        values.Up = new(Vector3.UnitY, FilmSpeed);
        values.Picture = new(size, 1 / size.X, 1 / size.Y);
        Send(values);
    }

    private static Vector3 ToVector(Colour colour) => new(colour.R, colour.G, colour.B);

    /// <summary>Converts a colour as a screen shows it into amounts of light, which roughly are its squares.</summary>
    private static Vector3 ToLinear(Colour colour) => ToVector(colour) * ToVector(colour);

    private void Send(in Values values)
    {
        buffer.Fill(new ReadOnlySpan<Values>(in values));
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, buffer.Name);
    }

    /// <summary>Chooses the lamps that matter most from the eye's position.</summary>
    private void ChooseLamps(Vector3 eye, ref Pairs lamps)
    {
        candidates.Clear();
        foreach (var light in Find.All<Light>())
            if (!light.IsSun && light.Enabled && light.Intensity > 0 && light.Range > 0)
                candidates.Add((Vector3.Distance(eye, light.Transform.Position) - light.Range + Handicap(light.Rank), light));
        if (candidates.Count > MaxLamps) CollectionsMarshal.AsSpan(candidates).Sort(static (a, b) => a.Weight.CompareTo(b.Weight));
        var count = Math.Min(candidates.Count, MaxLamps);
        for (var i = 0; i < count; i++)
        {
            var light = candidates[i].Light;
            lamps[i * 2] = new(light.Transform.Position, 1 / (light.Range * light.Range));
            lamps[i * 2 + 1] = new(ToLinear(light.Colour) * light.Intensity * LampFactor, 0);
        }
    }

    /// <summary>Returns metres that make a light seem nearer or farther than any other, as its rank demands.</summary>
    private static float Handicap(LightRank rank) =>
        rank switch { LightRank.First => -RankHandicap, LightRank.Last => RankHandicap, _ => 0 };

    /// <summary>One vector for each shadow map.</summary>
    [InlineArray(4)]
    private struct Four
    {
        private Vector4 first;
    }

    /// <summary>Two vectors for each lamp: its place with 1 / the squared range, and its light.</summary>
    [InlineArray(MaxLamps * 2)]
    private struct Pairs
    {
        private Vector4 first;
    }

    /// <summary>The block as it lies in memory. Names and order are those of head.glsl, where each value is explained.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Values
    {
        public Matrix4x4 ToScreen, FromScreen, ToSun;
        public Four Cascades;
        public Vector4 ShadeEnd, Eye, Ahead, Up, SunWay, SunLight, SkyLight, SideLight, EarthLight, Haze, Zenith, Mist, Picture, Development;
        public Pairs Lamps;
    }
}
