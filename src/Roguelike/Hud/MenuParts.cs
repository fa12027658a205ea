namespace Roguelike.Hud;

/// <summary>Parts that several views share.</summary>
internal static class MenuParts
{
    /// <summary>Name of a match between heroes, which is the same in every language.</summary>
    public const string Match = "PVP";

    /// <summary>Stands between the parts of a note. The spaces before its dot don't break, so that no line begins with the dot.</summary>
    public const string Separator = "\u00A0\u00A0·  ";

    /// <summary>Tint of the slabs around the picture during a fight, so that they don't draw attention.</summary>
    public static readonly Colour FightTint = new(.8f, .8f, .8f, .88f);

    public static readonly Colour StoneTint = new(.78f, .74f, .66f), GloryTint = new(.95f, .6f, .22f), ValorTint = new(.8f, .24f, .2f);

    /// <summary>Adds a page that covers the darkened picture.</summary>
    public static Box Backdrop(this Box parent, string name, float alpha)
    {
        var cover = parent.FullScreen(name, null, new(.07f, .06f, .05f, alpha));
        cover.Owner.Name = name;
        return cover.Box;
    }

    public static bool IsUpright(this Box page) => page.Size.Y > page.Size.X;

    /// <summary>
    /// Returns the scale at which a page's contents take as much of a squarer window's height as on a wide screen. Without it their texts
    /// would be tiny in a small window.
    /// </summary>
    /// <param name="most">Scale up to which the contents fit into the window's width.</param>
    public static float FillHeight(this Box page, float most) => Math.Clamp(page.Size.Y / 1080, 1, most);

    /// <summary>Adds an arrow at the end of a slab. All of that end can be pressed.</summary>
    public static Button SelectorArrow(this Box slab, float height, bool right, Action onTap)
    {
        var strip = slab.Image(right ? "Next" : "Previous", null, Colour.Clear);
        strip.Box.Place(right ? Anchor.Right : Anchor.Left, Anchor.Middle, new(right ? -80 : 80, 0), new(160, height));
        var arrow = new SceneObject("Glyph", strip.Transform).Add<DifficultyArrow>();
        (arrow.Right, arrow.Colour) = (right, UiFactory.MutedInk);
        arrow.Box.Place(Anchor.Middle, Anchor.Middle, default, new(.32f * height, .44f * height));
        var button = strip.Tappable(onTap);
        button.Lifted = arrow.Box;
        return button;
    }

    /// <summary>Makes a part cover this share of its parent's width from now on. Its height stays.</summary>
    public static void SpanWidth(this Box part, float from, float to) =>
        (part.AnchorLow, part.AnchorHigh, part.ExtraSize) = (new(from, part.AnchorLow.Y), new(to, part.AnchorHigh.Y), part.ExtraSize with { X = 0 });

    /// <summary>Adds emblems on both sides of a heading.</summary>
    public static void Flank(this Box plate, Vector2 anchor, float distance, float y)
    {
        plate.Emblem("OrnamentL", anchor, new(-distance, y));
        plate.Emblem("OrnamentR", anchor, new(distance, y));
    }

    /// <summary>Adds a plate's only text, in light letters on its dark face.</summary>
    public static Label AddPlateText(this Image plate, string name, TextRole role, float size)
    {
        var text = plate.Box.Label(name, "", role, size, UiFactory.Chalk);
        text.Style = text.Style with { Wraps = false };
        text.Box.Fill();
        return text;
    }

    /// <summary>Fades a group in or out. Called in every frame.</summary>
    public static void Fade(this FadeGroup group, bool shown) => group.Alpha = Smooth.Toward(group.Alpha, shown ? 1 : 0, 4 * Clock.RealDelta);

    /// <summary>Returns a colour as rich text writes it.</summary>
    public static string Hex(this Colour colour) => $"{Part(colour.R)}{Part(colour.G)}{Part(colour.B)}";

    private static string Part(float channel) => ((int)MathF.Round(Math.Clamp(channel, 0, 1) * 255)).ToString("X2");
}
