/*
 * Supplies building blocks that several menus share: a dimmed backdrop, a heading with emblems and
 * a slab with two arrows. Selector composes the slab and calls SelectorArrow for each end. It
 * returns empty labels, which the caller has to fill, also after a step, since the arrows do no
 * more than call the given action.
 */
using Content.Skin.Pieces;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private Box MenuBackdrop(Box parent, string name, float alpha)
    {
        var cover = parent.FullScreen(name, null, new(.07f, .06f, .05f, alpha));
        cover.Owner.Name = name;
        return cover.Box;
    }

    /// <summary>An arrow at the end of a slab; the whole end can be pressed.</summary>
    private Button SelectorArrow(Box slab, float width, float height, bool right, Action onTap)
    {
        var strip = slab.Image(right ? "Next" : "Previous", null, Colour.Clear);
        // The strip is 160 wide and its centre lies 80 inside the slab's edge, so both end at the
        // same edge. On a slab 1000 wide the right strip runs from 340 to 500.
        strip.Box.Place(Centre, Centre, new((right ? 1 : -1) * (width / 2 - 80), 0), new(160, height));
        var arrow = new SceneObject("Glyph", strip.Transform).Add<DifficultyArrow>();
        (arrow.Right, arrow.Colour) = (right, UiFactory.MutedInk);
        arrow.Box.Place(Centre, Centre, default, new(.32f * height, .44f * height));
        var button = strip.Tappable(onTap);
        button.Lifted = arrow.Box;
        return button;
    }

    /// <summary>A name over a note between two arrows that change them.</summary>
    private (Image Slab, Label Name, Label Note) Selector(
        Box parent, string name, Vector2 anchor, Vector2 at, Vector2 size, float nameSize, float noteSize, float textWidth, float shift,
        Action<int> step, List<Button>? controls)
    {
        var slab = parent.Plate(name, Surface.Panel, anchor, Centre, at, size, 1.25f);
        slab.Frame(UiFactory.Edges.None);
        var title = slab.Box.Label("Name", "", TextRole.Caption, nameSize, Centre, new(shift, .17f * size.Y), textWidth);
        var note = slab.Box.Label("Note", "", TextRole.Small, noteSize, Centre, new(shift, -.22f * size.Y), textWidth, UiFactory.MutedInk);
        title.BestFit(MathF.Min(18, nameSize));
        note.BestFit(14);
        // The left arrow is made first and steps by -1, the right one by 1. The controls list
        // receives them in that order.
        foreach (var right in (ReadOnlySpan<bool>)[false, true])
        {
            var arrow = SelectorArrow(slab.Box, size.X, size.Y, right, () => step(right ? 1 : -1));
            controls?.Add(arrow);
        }
        return (slab, title, note);
    }

    /// <summary>Emblems on both sides of a heading.</summary>
    private void Flank(Box plate, Vector2 anchor, float apart, float y)
    {
        plate.Emblem("OrnamentL", anchor, new(-apart, y));
        plate.Emblem("OrnamentR", anchor, new(apart, y));
    }
}
