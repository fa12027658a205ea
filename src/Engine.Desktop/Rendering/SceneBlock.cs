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
    private const int MostLamps = 8;

    /// <summary>Factors that turn intensities which look right into light that adds up.</summary>
    private const float SunFactor = 2.3f, AmbientFactor = 1.7f, LampFactor = 2.3f, FilmSpeed = .72f;

    private readonly StreamBuffer buffer = new(gl, BufferTargetARB.UniformBuffer);
    private readonly List<(float Weight, Light Light)> near = [];

    /// <summary>Fills the block for a camera's view, with its light and air.</summary>
    public void Tell(Camera camera, in Matrix4x4 toScreen, Vector2 size, Light? sun, SunShadow? shadow)
    {
        Values now = default;
        now.ToScreen = toScreen;
        Matrix4x4.Invert(toScreen, out now.FromScreen);
        var place = camera.Transform;
        now.Eye = new(place.Position, Clock.ToShaderTime(Clock.Now));
        now.Ahead = new(place.Forward, 0);
        now.Up = new(Vector3.UnitY, RenderSettings.Exposure * FilmSpeed);
        if (sun is not null)
        {
            now.SunWay = new(-sun.Transform.Forward, RenderSettings.SunGlow);
            now.SunLight = new(Flat(sun.Colour) * sun.Intensity * SunFactor, sun.ShadowStrength);
        }
        else now.SunWay = new(Vector3.UnitY, 0);
        if (shadow is not null)
        {
            now.ToSun = shadow.ToSun;
            for (var i = 0; i < 4; i++) now.Cascades[i] = shadow.Cascade(i);
            now.ShadeEnd = shadow.End;
        }
        now.SkyLight = new(Light(RenderSettings.AmbientSky) * AmbientFactor, 0);
        now.SideLight = new(Light(RenderSettings.AmbientSide) * AmbientFactor, 0);
        now.EarthLight = new(Light(RenderSettings.AmbientGround) * AmbientFactor, 0);
        now.Haze = new(Light(RenderSettings.FogColour), RenderSettings.FogDensity);
        now.Zenith = new(Light(RenderSettings.SkyColour), RenderSettings.FogThinning);
        now.Picture = new(size, 1 / size.X, 1 / size.Y);
        now.Development = RenderSettings.Tone;
        now.Mist = new(RenderSettings.MistDensity, 1 / RenderSettings.MistHeight, 0, RenderSettings.DarkDesaturation);
        Choose(place.Position, ref now.Lamps);
        Send(now);
    }

    /// <summary>Fills the block for a flat picture in pixels, such as the interface.</summary>
    public void FillForPixels(Vector2 size)
    {
        Values now = default;
        now.ToScreen = Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        now.Eye.W = Clock.ToShaderTime(Clock.Now);
        now.Up = new(Vector3.UnitY, FilmSpeed);
        now.Picture = new(size, 1 / size.X, 1 / size.Y);
        Send(now);
    }

    private static Vector3 Flat(Colour colour) => new(colour.R, colour.G, colour.B);

    private static Vector3 Light(Colour colour) => Flat(colour) * Flat(colour);

    private void Send(in Values now)
    {
        buffer.Fill(new ReadOnlySpan<Values>(in now));
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, buffer.Name);
    }

    /// <summary>Chooses the lamps that matter most from the eye's position.</summary>
    private void Choose(Vector3 eye, ref Pairs lamps)
    {
        near.Clear();
        foreach (var light in Find.All<Light>())
            if (!light.IsSun && light.Enabled && light.Intensity > 0 && light.Range > 0)
                near.Add((Vector3.Distance(eye, light.Transform.Position) - light.Range + Handicap(light.Rank), light));
        if (near.Count > MostLamps) CollectionsMarshal.AsSpan(near).Sort(static (a, b) => a.Weight.CompareTo(b.Weight));
        var count = Math.Min(near.Count, MostLamps);
        for (var i = 0; i < count; i++)
        {
            var light = near[i].Light;
            lamps[i * 2] = new(light.Transform.Position, 1 / (light.Range * light.Range));
            lamps[i * 2 + 1] = new(Light(light.Colour) * light.Intensity * LampFactor, 0);
        }
    }

    private static float Handicap(LightRank rank) => rank switch { LightRank.First => -1e4f, LightRank.Last => 1e4f, _ => 0 };

    [InlineArray(4)]
    private struct Four
    {
        private Vector4 first;
    }

    [InlineArray(MostLamps * 2)]
    private struct Pairs
    {
        private Vector4 first;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Values
    {
        public Matrix4x4 ToScreen, FromScreen, ToSun;
        public Four Cascades;
        public Vector4 ShadeEnd, Eye, Ahead, Up, SunWay, SunLight, SkyLight, SideLight, EarthLight, Haze, Zenith, Mist, Picture, Development;
        public Pairs Lamps;
    }
}
