using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Canvas;

/// <summary>What a rectangle shows. There is at most one to an object.</summary>
[Requires(typeof(Box))]
public abstract class Graphic : Component
{
    private Colour colour = Colour.White, shade = Colour.White;
    private Material? material;
    private Box? box;

    /// <summary>What pictures are drawn with when they have no material of their own.</summary>
    public static Material? PictureMaterial { get; set; }

    /// <summary>There from the start, also while its panel has never been shown.</summary>
    public Box Box => box ??= Get<Box>()!;

    public Colour Colour
    {
        get => colour;
        set
        {
            if (colour == value) return;
            colour = value;
            Box.Touch();
        }
    }

    /// <summary>Multiplies the colour for a while: a button that is pressed.</summary>
    internal Colour Shade
    {
        get => shade;
        set
        {
            shade = value;
            Box.Touch();
        }
    }

    public Material? Material
    {
        get => material;
        set
        {
            if (material == value) return;
            material = value;
            Box.Touch();
        }
    }

    /// <summary>Whether pointers meet it. Nothing does unless it is asked to, also when it is invisible.</summary>
    public bool IsTarget { get; set; }

    internal void DrawOn(in Pen pen, Vector2 low, Vector2 size) => Draw(pen with { Shade = shade }, low, size);

    /// <param name="low">The lower left of its rectangle, from the pivot.</param>
    protected abstract void Draw(in Pen pen, Vector2 low, Vector2 size);

    /// <summary>Draws it anew because something changed that the base doesn't know.</summary>
    protected void Touch() => Box.Touch();

    protected override void OnCreate() => Box.Graphic = this;

    protected override void OnEnable() => Box.Touch();

    protected override void OnDisable() => Box.Touch();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Box.Graphic, this)) Box.Graphic = null;
    }
}
