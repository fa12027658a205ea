using System.Numerics;
using Content.Lights;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies.Effects;

/// <summary>All health bars of a battle in one draw call, with a quad for each. Lost health stays pale for a moment.</summary>
public sealed class HealthBars : BatchRenderer
{
    /// <summary>Metres from end to end of a fighter's bar.</summary>
    private const float BarWidth = .82f;

    /// <summary>Most pixels from end to end of a fighter's bar.</summary>
    private const float MostPixelsWide = 62;

    /// <summary>Share of a bar's width that it is high.</summary>
    private const float HeightShare = .11f;

    /// <summary>Fewest and most pixels that a bar is high.</summary>
    private const float FewestPixelsHigh = 3.4f, MostPixelsHigh = 8;

    /// <summary>Times a fighter's bar that the bar of a camp or village may at most measure on the screen.</summary>
    private const float MostTimesFighterBar = 2.4f;

    /// <summary>
    /// Pixels of width up to which a bar is hidden, since it would only be noise over a crowd, and from which it is fully visible.
    /// </summary>
    private const float HiddenPixels = 13, ReadablePixels = 23;

    /// <summary>Pixels from a spark's middle to its tips, on a screen of the reference height.</summary>
    private const float SparkPixels = 5;

    /// <summary>Times as large as others that the spark of a warlord is.</summary>
    private const float WarlordSpark = 1.7f;

    /// <summary>Metres above a fighter's head at which his bar and his spark stand.</summary>
    private const float BarLift = .28f, SparkLift = .6f;

    /// <summary>Pixels of a screen's shorter side for which sparks and the fewest pixels of a bar are given.</summary>
    private const float ReferenceHeight = 720;

    /// <summary>Share of full health that disappears each second from the pale part of a bar.</summary>
    internal const float FadeSpeed = .55f;

    private readonly List<BuildingHealthBar> buildingBars = [];
    private Camera view = null!;
    private Frustum frustum;
    private float pixelSize;

    public override Bounds Bounds => BoundsOf(Army.Around);

    internal ArmyView Army { get; set; } = null!;

    /// <summary>Adds a bar that stays until it is removed.</summary>
    public BuildingHealthBar Add()
    {
        buildingBars.Add(new());
        return buildingBars[^1];
    }

    public void Remove(BuildingHealthBar bar) => buildingBars.Remove(bar);

    protected override void OnCreate()
    {
        Material = new(ContentShaders.Find("Varrow/HealthBars"));
        SortingLayer = 1;
    }

    protected override void OnLateUpdate()
    {
        foreach (var bar in buildingBars) bar.Before = bar.ShowsLoss ? MathF.Max(bar.Health, bar.Before - Clock.Delta * FadeSpeed) : bar.Health;
    }

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        (this.view, frustum, pixelSize) = (view, new(view.ViewProjection), view.PixelSize);
        foreach (var fighter in Army.Fighters)
        {
            if (!fighter.IsAlive) continue;
            if (fighter.Banner == Banner.Foes || Army.ShowsSides && !fighter.IsOnDeck)
                DrawSpark(
                    fighter.Place + new Vector3(0, fighter.Height + SparkLift, 0), fighter.Banner.Bar, fighter.Kind == FighterKind.Warlord, corners);
            if (fighter.Health >= 1) continue;
            DrawBar(fighter.Place + new Vector3(0, fighter.Height + BarLift, 0), BarWidth, fighter.Look.BarLength, fighter.Health, fighter.Faded,
                fighter.Banner.Bar, corners);
        }
        foreach (var bar in buildingBars)
        {
            if (bar.HasSpark) DrawSpark(bar.At + new Vector3(0, .3f, 0), bar.Colour, isLarge: false, corners);
            if (bar.IsShown) DrawBar(bar.At, bar.Width, 1, bar.Health, bar.Before, bar.Colour, corners);
        }
    }

    /// <summary>
    /// Draws a spark above a foe while the camera is too high for bars to be read, so that danger is seen from there. By night it also
    /// tells the sides of villages apart from nearby.
    /// </summary>
    private void DrawSpark(Vector3 at, Colour side, bool isLarge, BatchBuffer corners)
    {
        if (!frustum.Touches(Bounds.Around(at, Vector3.One))) return;
        var metresPerPixel = MetresPerPixel(at);
        var opacity = 1 - Readability(BarWidth / metresPerPixel);
        if (Army.ShowsSides) opacity = MathF.Max(opacity, LocalLightField.Night);
        if (opacity == 0) return;
        var half = Metres(SparkPixels, metresPerPixel) * (isLarge ? WarlordSpark : 1);
        Vector3 x = view.Transform.Right * half, y = view.Transform.Up * half, pixels = new(metresPerPixel / (half * MathF.Sqrt(2)));
        Vector4 colour = new(side.R, side.G, side.B, opacity);
        var quad = corners.Quads(1);
        quad[0] = new(at - x, colour, new(0, 0, 1, 1), pixels);
        quad[1] = new(at + y, colour, new(0, 1, 1, 1), pixels);
        quad[2] = new(at + x, colour, new(1, 1, 1, 1), pixels);
        quad[3] = new(at - y, colour, new(1, 0, 1, 1), pixels);
    }

    /// <summary>Draws a bar, unless it would be too small on the screen to be read.</summary>
    /// <param name="maxWidth">Width in metres that an ordinary fighter's bar, or a building's, has from nearby.</param>
    /// <param name="before">Share of health before the last blows, which stays pale for a moment.</param>
    private void DrawBar(Vector3 at, float maxWidth, float lengthFactor, float health, float before, Colour fill, BatchBuffer corners)
    {
        if (!frustum.Touches(Bounds.Around(at, Vector3.One))) return;
        var metresPerPixel = MetresPerPixel(at);
        var plainWidth = MathF.Min(maxWidth, MostPixelsWide * metresPerPixel * MathF.Min(maxWidth / BarWidth, MostTimesFighterBar));
        var width = plainWidth * lengthFactor;
        var opacity = Readability(width / metresPerPixel);
        if (opacity == 0) return;
        // The frame takes a pixel of the screen above and below. Between, the health needs a whole row of the world's larger pixels.
        var leastHeight = MathF.Max(Metres(FewestPixelsHigh, metresPerPixel), (2 + 1 / view.Scale) * metresPerPixel);
        var height = MathF.Max(MathF.Min(plainWidth * HeightShare, metresPerPixel * MostPixelsHigh), leastHeight);
        Vector3 x = view.Transform.Right * (width / 2), y = view.Transform.Up * (height / 2);
        Vector3 pixels = new(metresPerPixel / width, metresPerPixel / height, 0);
        Vector4 colour = new(fill.R, fill.G, fill.B, opacity);
        var quad = corners.Quads(1);
        quad[0] = new(at - x - y, colour, new(0, 0, health, before), pixels);
        quad[1] = new(at - x + y, colour, new(0, 1, health, before), pixels);
        quad[2] = new(at + x + y, colour, new(1, 1, health, before), pixels);
        quad[3] = new(at + x - y, colour, new(1, 0, health, before), pixels);
    }

    /// <summary>Returns how visible a bar of this width in pixels is, from 0 to 1.</summary>
    private static float Readability(float width) => Math.Clamp((width - HiddenPixels) / (ReadablePixels - HiddenPixels), 0, 1);

    /// <summary>Returns the metres that pixels of a screen of the reference height cover on this one.</summary>
    private static float Metres(float pixels, float metresPerPixel) =>
        pixels * metresPerPixel * MathF.Min(Screen.Width, Screen.Height) / ReferenceHeight;

    private float MetresPerPixel(Vector3 at) => pixelSize * Vector3.Dot(at - view.Transform.Position, view.Transform.Forward);

    private Bounds BoundsOf(Bounds around)
    {
        foreach (var bar in buildingBars)
            if (bar.IsShown || bar.HasSpark) around = around.With(bar.At);
        return around;
    }
}
