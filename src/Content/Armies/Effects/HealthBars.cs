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
    /// <summary>
    /// Size of a fighter's bar: its width in metres, and at most in pixels; its height as a share of the width, and at least and at
    /// most in pixels.
    /// </summary>
    private const float Wide = .82f, MostWide = 62, Slim = .11f, LeastHigh = 3.4f, MostHigh = 8;

    /// <summary>Times a fighter's bar that the bar of a camp or village may at most measure on the screen.</summary>
    private const float Widest = 2.4f;

    /// <summary>
    /// Pixels of width up to which a bar is hidden, since it would only be noise over a crowd, and from which it is fully visible.
    /// </summary>
    private const float Noise = 13, Readable = 23;

    /// <summary>Pixels from a spark's middle to its tips, on a screen 720 pixels high.</summary>
    private const float Spark = 5;

    private readonly List<BuildingHealthBar> others = [];
    private Camera view = null!;
    private Frustum frustum;
    private float pixel;

    public override Bounds Bounds => BoundsOf(Army.Around);

    internal ArmyView Army { get; set; } = null!;

    /// <summary>Adds a bar that stays until it is removed.</summary>
    public BuildingHealthBar Add()
    {
        others.Add(new());
        return others[^1];
    }

    public void Remove(BuildingHealthBar bar) => others.Remove(bar);

    protected override void OnCreate()
    {
        Material = new(ContentShaders.Find("Varrow/HealthBars"));
        SortingLayer = 1;
    }

    protected override void OnLateUpdate()
    {
        foreach (var bar in others) bar.Before = bar.ShowsLoss ? MathF.Max(bar.Health, bar.Before - Clock.Delta * .55f) : bar.Health;
    }

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        (this.view, frustum) = (view, new(view.ViewProjection));
        pixel = 2 * MathF.Tan(view.FieldOfView * Angles.ToRadians / 2) / Screen.Height;
        foreach (var fighter in Army.Fighters)
        {
            if (!fighter.IsAlive) continue;
            if (fighter.Banner == Banner.Foes || Army.ShowsSides && !fighter.IsOnDeck) Point(fighter, corners);
            if (fighter.Health >= 1) continue;
            var longer = fighter.Kind switch { FighterKind.Warlord => 3, FighterKind.Reaper => 1.4f, _ => 1 };
            Lay(fighter.Place + new Vector3(0, fighter.Height + .28f, 0), Wide, longer, fighter.Health, fighter.Faded,
                fighter.Banner.Bar, corners);
        }
        foreach (var bar in others)
            if (bar.IsShown) Lay(bar.At, bar.Width, 1, bar.Health, bar.Before, bar.Colour, corners);
    }

    /// <summary>
    /// Draws a spark above a foe while the camera is too high for bars to be read, so that danger is seen from there. By night it also
    /// tells the sides of villages apart from nearby.
    /// </summary>
    private void Point(FighterView foe, BatchBuffer corners)
    {
        var at = foe.Place + new Vector3(0, foe.Height + .6f, 0);
        if (!frustum.Touches(Bounds.Around(at, Vector3.One))) return;
        var grain = pixel * Vector3.Dot(at - view.Transform.Position, view.Transform.Forward);
        var far = 1 - Math.Clamp((Wide / grain - Noise) / (Readable - Noise), 0, 1);
        if (Army.ShowsSides) far = MathF.Max(far, LocalLightField.Night);
        if (far == 0) return;
        var half = Spark * grain * MathF.Min(Screen.Width, Screen.Height) / 720 * (foe.Kind == FighterKind.Warlord ? 1.7f : 1);
        Vector3 x = view.Transform.Right * half, y = view.Transform.Up * half, pixels = new(grain / (half * MathF.Sqrt(2)));
        Vector4 colour = new(foe.Banner.Bar.R, foe.Banner.Bar.G, foe.Banner.Bar.B, far);
        var quad = corners.Quads(1);
        quad[0] = new(at - x, colour, new(0, 0, 1, 1), pixels);
        quad[1] = new(at + y, colour, new(0, 1, 1, 1), pixels);
        quad[2] = new(at + x, colour, new(1, 1, 1, 1), pixels);
        quad[3] = new(at - y, colour, new(1, 0, 1, 1), pixels);
    }

    private void Lay(Vector3 at, float most, float longer, float health, float before, Colour fill, BatchBuffer corners)
    {
        if (!frustum.Touches(Bounds.Around(at, Vector3.One))) return;
        var grain = pixel * Vector3.Dot(at - view.Transform.Position, view.Transform.Forward);
        var one = MathF.Min(most, MostWide * grain * MathF.Min(most / Wide, Widest));
        var wide = one * longer;
        var seen = Math.Clamp((wide / grain - Noise) / (Readable - Noise), 0, 1);
        if (seen == 0) return;
        var high = MathF.Max(MathF.Min(one * Slim, grain * MostHigh), grain * LeastHigh * MathF.Min(Screen.Width, Screen.Height) / 720);
        Vector3 x = view.Transform.Right * (wide / 2), y = view.Transform.Up * (high / 2), pixels = new(grain / wide, grain / high, 0);
        Vector4 colour = new(fill.R, fill.G, fill.B, seen);
        var quad = corners.Quads(1);
        quad[0] = new(at - x - y, colour, new(0, 0, health, before), pixels);
        quad[1] = new(at - x + y, colour, new(0, 1, health, before), pixels);
        quad[2] = new(at + x + y, colour, new(1, 1, health, before), pixels);
        quad[3] = new(at + x - y, colour, new(1, 0, health, before), pixels);
    }

    private Bounds BoundsOf(Bounds around)
    {
        foreach (var bar in others)
            if (bar.IsShown) around = around.With(bar.At);
        return around;
    }
}
