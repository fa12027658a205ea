using Content.Skin.Pieces;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private Image focusFrame = null!;
    private MenuAxisStep menuPad, menuStick;

    private static bool IsSelectedIn(Box panel)
    {
        var selected = Focus.Selected;
        if (selected == null || !selected.Owner.Active) return false;
        for (var at = selected.Transform; at != null; at = at.Parent)
            if (at == panel.Transform) return true;
        return false;
    }

    /// <summary>The first step finds a panel's first control, the others go on from there.</summary>
    private void MoveFocus(Box panel)
    {
        var pad = menuPad.Step(GamepadMap.DPad);
        var stick = menuStick.Step(new(Input.Axis("Horizontal"), Input.Axis("Vertical")));
        if (IsSelectedIn(panel))
        {
            // The stick moves the focus by itself.
            if (pad != default) Focus.Move(pad);
        }
        else if (pad != default || stick != default)
            Focus.Selected = panel == titlePanel ? titleButtons[0] : panel.Owner.GetAllInChildren<Button>().First();
        FollowSelection(panel);
        SelectionActive = IsSelectedIn(panel);
    }

    /// <summary>Frames the control that keys and pads act on.</summary>
    private void FollowSelection(Box panel) => Frame(IsSelectedIn(panel) ? Focus.Selected!.Get<Box>() : null);

    private void Frame(Box? chosen)
    {
        if (focusFrame == null)
        {
            focusFrame = canvas.Box.Plate("Focus", Surface.Bronze, 3);
            focusFrame.IsHollow = true;
        }
        var shown = chosen != null;
        if (shown && focusFrame.Transform.Parent != chosen!.Transform)
        {
            focusFrame.Transform.SetParent(chosen.Transform, keepWorldPlace: false);
            focusFrame.Box.Fill(-6);
            focusFrame.Box.Reorder(int.MaxValue);
        }
        if (focusFrame.Owner.ActiveSelf != shown) focusFrame.Owner.SetActive(shown);
    }
}
