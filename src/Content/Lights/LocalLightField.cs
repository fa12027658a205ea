using System.Numerics;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Lights;

/// <summary>
/// Draws all local lights of a battle into one texture of the ground, from which each surface takes its light. Hundreds of torches cost
/// hardly more than one.
/// </summary>
[Order(10000)]
public sealed class LocalLightField : Component
{
    private const int Size = 512;

    /// <summary>Metres of room around each light.</summary>
    private const float Margin = 2;

    /// <summary>For all shaders: the texture, and whether any light burns.</summary>
    private static readonly PropertyId Field = "_LocalLightField", IsOn = "_LocalLightEnabled";

    /// <summary>For all shaders: how texture coordinates follow from a place in the world, across and up.</summary>
    private static readonly PropertyId Right = "_LocalLightRight", Forward = "_LocalLightForward";

    private readonly BatchBuffer quads = new();
    private readonly RenderTarget field = new(Size, Size, "Village, tower and torch illumination") { IsFloatingPoint = true };
    private Material painting = null!;
    private Vector2 low = new(float.MaxValue), high = new(float.MinValue);

    /// <summary>How far night has come, from 0 by day to 1.</summary>
    public static float Night { get; set; }

    /// <summary>Factors on the colours of what takes no light, such as lines, so that it doesn't shine in the dark.</summary>
    public static Colour Dimming => Colour.Mix(Colour.White, new(.55f, .53f, .7f), Night);

    /// <summary>Whether surfaces take light from the field now.</summary>
    public static bool IsLit => ShaderGlobals.Float(IsOn) > 0;

    protected override void OnCreate() =>
        painting = new(ContentShaders.Find("Varrow/LocalLightField"), "Shared local illumination");

    protected override void OnLateUpdate()
    {
        quads.Clear();
        foreach (var source in LocalLightSource.Active)
            if (source.Owner.Scene == Owner.Scene) Measure(source.Lights);
        foreach (var source in LocalLightSource.Active)
            if (source.Owner.Scene == Owner.Scene) AddQuads(source.Lights);
        var isLit = quads.Count > 0;
        ShaderGlobals.Set(IsOn, isLit ? 1f : 0);
        if (!isLit) return;
        Drawing.Paint(quads, field, painting);
        var size = Vector2.Max(high - low, Vector2.One);
        ShaderGlobals.Set(Right, new Vector4(1, 0, 0, -low.X) / size.X);
        ShaderGlobals.Set(Forward, new Vector4(0, 0, 1, -low.Y) / size.Y);
        ShaderGlobals.Set(Field, field);
    }

    protected override void OnDisable() => ShaderGlobals.Set(IsOn, 0f);

    protected override void OnDestroy() => field.Dispose();

    /// <summary>Enlarges the field to hold all lights. It never shrinks, so that its texels seldom move.</summary>
    private void Measure(List<LocalLight> lights)
    {
        foreach (var light in lights)
        {
            Vector2 at = new(light.At.X, light.At.Z), reach = new(light.Radius + Margin);
            (low, high) = (Vector2.Min(low, at - reach), Vector2.Max(high, at + reach));
        }
    }

    /// <summary>Adds a quad for each light that burns, in the coordinates of the texture, from -1 to 1.</summary>
    private void AddQuads(List<LocalLight> lights)
    {
        var (size, time) = (Vector2.Max(high - low, Vector2.One), Clock.Now);
        foreach (var light in lights)
        {
            var intensity = light.Intensity(Night, time);
            if (intensity <= .001f || light.Radius <= 0) continue;
            var shine = light.Tint * intensity;

            // Alpha sums up the heights of the lights, weighted by their brightness.
            Vector4 colour = new(shine, light.At.Y * Vector3.Dot(shine, new(.2126f, .7152f, .0722f)));
            Vector2 middle = (new Vector2(light.At.X, light.At.Z) - low) / size * 2 - Vector2.One,
                reach = new Vector2(light.Radius) / size * 2;
            var corners = quads.Quads(1);
            corners[0] = Corner(-1, -1);
            corners[1] = Corner(1, -1);
            corners[2] = Corner(1, 1);
            corners[3] = Corner(-1, 1);

            BatchVertex Corner(float right, float ahead) =>
                new(new(middle + reach * new Vector2(right, ahead), 0), colour, new(right, ahead, 0, 0));
        }
    }
}
