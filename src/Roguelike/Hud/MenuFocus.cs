using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Moves the focus through a menu by keys and gamepad, and frames the focused control.</summary>
internal sealed class MenuFocus(Box canvas)
{
    private Image? frame;
    private MenuAxisStep pad, stick;

    /// <summary>Whether a control of this panel is selected.</summary>
    public static bool IsIn(Box panel)
    {
        var selected = Focus.Selected;
        return selected != null && selected.Owner.Active && selected.Transform.IsUnder(panel.Transform);
    }

    /// <summary>
    /// Moves the focus: the first step selects a control of the panel, further ones go on from there. Returns whether a control is
    /// selected.
    /// </summary>
    /// <param name="isWalking">Whether the stick may still be held for walking, so that it selects nothing.</param>
    public bool Move(Box panel, Button? first = null, bool isWalking = false)
    {
        var (padStep, stickStep) = (pad.Step(GamepadMap.DPad), stick.Step(new(Input.Axis("Horizontal"), Input.Axis("Vertical"))));
        if (IsIn(panel))
        {
            // The stick already moves the focus by itself.
            if (padStep != default) Focus.Move(padStep);
        }
        else if (padStep != default || stickStep != default && !isWalking)
            Focus.Selected = first.OrNull() ?? panel.Owner.GetAllInChildren<Button>().First();
        Follow(panel);
        return IsIn(panel);
    }

    /// <summary>Frames the control that is selected on a panel.</summary>
    public void Follow(Box panel) => Frame(IsIn(panel) ? Focus.Selected!.Get<Box>() : null);

    public void Frame(Box? chosen)
    {
        if (frame == null)
        {
            frame = canvas.Plate("Focus", PlateKind.Bronze, 3);
            frame.IsHollow = true;
        }
        var isShown = chosen != null;
        if (isShown && frame.Transform.Parent != chosen!.Transform)
        {
            frame.Transform.SetParent(chosen.Transform, keepWorldPlace: false);
            frame.Box.Fill(-6);
            frame.Box.Reorder(int.MaxValue);
        }
        if (frame.Owner.ActiveSelf != isShown) frame.Owner.SetActive(isShown);
    }
}
