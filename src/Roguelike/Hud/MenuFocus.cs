using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Moves the focus through a menu by keys and gamepad, and frames the focused control.</summary>
internal sealed class MenuFocus(Box canvas)
{
    private Image? frame;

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
    /// <param name="isWalking">Whether the stick may still be meant for walking, so that it selects nothing.</param>
    public bool Move(Box panel, Button? first = null, bool isWalking = false)
    {
        var push = GamepadMap.DPadPush;
        if (IsIn(panel))
        {
            // The stick already moves the focus by itself.
            if (push != default) Focus.Move(push);
        }
        else if (push != default || GamepadMap.StickPush != default && !isWalking)
            Focus.Selected = first.OrNull() ?? panel.Owner.GetAllInChildren<Button>().First();
        var isSelected = IsIn(panel);
        Frame(isSelected ? Focus.Selected!.Get<Box>() : null);
        return isSelected;
    }

    public void Frame(Box? chosen)
    {
        if (frame == null)
        {
            frame = canvas.Plate("Focus", PlateKind.Bronze, 3);
            // The frame is wider than its control, and a click on it belongs to that.
            (frame.IsHollow, frame.TakesPointers) = (true, true);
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
