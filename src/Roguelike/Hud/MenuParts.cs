using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>What several views consist of.</summary>
internal static class MenuParts
{
    /// <summary>A match between heroes is called so in every language.</summary>
    public const string Match = "PVP";

    /// <summary>While blades are out, nobody should look at the slabs around the fight.</summary>
    public static readonly Colour Calm = new(.8f, .8f, .8f, .88f);

    public static readonly Colour StoneTint = new(.78f, .74f, .66f), GloryTint = new(.95f, .6f, .22f), ValorTint = new(.8f, .24f, .2f);

    /// <summary>A page of its own over the darkened picture.</summary>
    public static Box Backdrop(this Box parent, string name, float alpha)
    {
        var cover = parent.FullScreen(name, null, new(.07f, .06f, .05f, alpha));
        cover.Owner.Name = name;
        return cover.Box;
    }

    public static bool IsUpright(this Box page) => page.Size.Y > page.Size.X;

    /// <summary>An arrow at the end of a slab; the whole end can be pressed.</summary>
    public static Button SelectorArrow(this Box slab, float height, bool right, Action onTap)
    {
        var strip = slab.Image(right ? "Next" : "Previous", null, Colour.Clear);
        strip.Box.Place(right ? RightMiddle : LeftMiddle, Centre, new(right ? -80 : 80, 0), new(160, height));
        var arrow = new SceneObject("Glyph", strip.Transform).Add<DifficultyArrow>();
        (arrow.Right, arrow.Colour) = (right, UiFactory.MutedInk);
        arrow.Box.Place(Centre, Centre, default, new(.32f * height, .44f * height));
        var button = strip.Tappable(onTap);
        button.Lifted = arrow.Box;
        return button;
    }

    /// <summary>Takes this share of its parent's width from now on, in the height that it has.</summary>
    public static void Span(this Box part, float from, float to) =>
        (part.AnchorLow, part.AnchorHigh, part.Extra) = (new(from, part.AnchorLow.Y), new(to, part.AnchorHigh.Y), part.Extra with { X = 0 });

    /// <summary>Emblems on both sides of a heading.</summary>
    public static void Flank(this Box plate, Vector2 anchor, float apart, float y)
    {
        plate.Emblem("OrnamentL", anchor, new(-apart, y));
        plate.Emblem("OrnamentR", anchor, new(apart, y));
    }

    /// <summary>A plate's only text, in light letters on its dark face.</summary>
    public static Label Filling(this Image plate, string name, TextRole role, float size)
    {
        var text = plate.Box.Label(name, "", role, size, UiFactory.Chalk);
        text.Style = text.Style with { Wraps = false };
        text.Box.Fill();
        return text;
    }

    /// <summary>Lets something come and go softly. Every frame.</summary>
    public static void Ease(this FadeGroup group, bool shown) => group.EaseTo(shown ? 1 : 0);

    /// <summary>The same towards any share, for what steps back while it has nothing new to say.</summary>
    public static void EaseTo(this FadeGroup group, float alpha) => group.Alpha = Smooth.Toward(group.Alpha, alpha, 4 * Clock.RealDelta);

    /// <summary>A colour as rich text names it.</summary>
    public static string Hex(this Colour colour) => $"{Part(colour.R)}{Part(colour.G)}{Part(colour.B)}";

    private static string Part(float light) => ((int)MathF.Round(Math.Clamp(light, 0, 1) * 255)).ToString("X2");
}
