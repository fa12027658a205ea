using Content.Skin.Pieces;

namespace Roguelike.Hud;

/// <summary>Leads keys and pads over the controls of a menu, and frames the one that they act on.</summary>
internal sealed class MenuFocus(Box canvas)
{
    private Image? frame;
    private MenuAxisStep pad, stick;

    public static bool IsIn(Box panel) =>
        Focus.Selected is var selected && selected != null && selected.Owner.Active && selected.Transform.IsUnder(panel.Transform);

    /// <summary>The first step finds a panel's first control, the others go on from there. Answers whether one is chosen.</summary>
    public bool Move(Box panel, Button? first = null)
    {
        var (pushed, leaned) = (pad.Step(GamepadMap.DPad), stick.Step(new(Input.Axis("Horizontal"), Input.Axis("Vertical"))));
        if (IsIn(panel))
        {
            // The stick moves the focus by itself.
            if (pushed != default) Focus.Move(pushed);
        }
        else if (pushed != default || leaned != default) Focus.Selected = first.OrNull() ?? panel.Owner.GetAllInChildren<Button>().First();
        Follow(panel);
        return IsIn(panel);
    }

    /// <summary>Frames what is chosen on a panel.</summary>
    public void Follow(Box panel) => Frame(IsIn(panel) ? Focus.Selected!.Get<Box>() : null);

    public void Frame(Box? chosen)
    {
        if (frame == null)
        {
            frame = canvas.Plate("Focus", Surface.Bronze, 3);
            frame.IsHollow = true;
        }
        var shown = chosen != null;
        if (shown && frame.Transform.Parent != chosen!.Transform)
        {
            frame.Transform.SetParent(chosen.Transform, keepWorldPlace: false);
            frame.Box.Fill(-6);
            frame.Box.Reorder(int.MaxValue);
        }
        if (frame.Owner.ActiveSelf != shown) frame.Owner.SetActive(shown);
    }
}
