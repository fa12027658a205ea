using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Canvas;

/// <summary>The visible content of a box. An object has at most one.</summary>
[Requires(typeof(Box))]
public abstract class Graphic : Component
{
    private Colour colour = Colour.White, tint = Colour.White;
    private Material? material;
    private Box? box;

    /// <summary>Material of pictures that have none of their own.</summary>
    public static Material? DefaultMaterial { get; set; }

    /// <summary>The graphic's box, available from the start, even if its panel has never been shown.</summary>
    public Box Box => box ??= Get<Box>()!;

    public Colour Colour
    {
        get => colour;
        set
        {
            if (colour == value) return;
            colour = value;
            Box.MarkChanged();
        }
    }

    /// <summary>Multiplies the colour for a while, as on a pressed button.</summary>
    internal Colour Tint
    {
        get => tint;
        set
        {
            tint = value;
            Box.MarkChanged();
        }
    }

    public Material? Material
    {
        get => material;
        set
        {
            if (material == value) return;
            material = value;
            Box.MarkChanged();
        }
    }

    /// <summary>Whether pointers can hit the graphic, also while it is invisible. Off unless set.</summary>
    public bool TakesPointers { get; set; }

    /// <summary>Whether a pointer that slides on the graphic still moves the world behind it, which a click doesn't reach.</summary>
    public bool LetsSwipesThrough { get; set; }

    internal void DrawOn(in Pen pen, Vector2 low, Vector2 size) => Draw(pen with { Tint = tint }, low, size);

    /// <param name="low">The lower left of the rectangle, relative to the pivot.</param>
    protected abstract void Draw(in Pen pen, Vector2 low, Vector2 size);

    /// <summary>Has the graphic drawn anew after a change that the base class doesn't know of.</summary>
    protected void MarkChanged() => Box.MarkChanged();

    protected override void OnCreate() => Box.Graphic = this;

    protected override void OnEnable() => Box.MarkChanged();

    protected override void OnDisable() => Box.MarkChanged();

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Box.Graphic, this)) Box.Graphic = null;
    }
}
