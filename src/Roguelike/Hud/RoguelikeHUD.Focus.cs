using Content.Skin.Pieces;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private Image focusFrame = null!;

    private static bool IsSelectedIn(Box panel)
    {
        var selected = Focus.Selected;
        if (selected == null || !selected.Owner.Active) return false;
        for (var at = selected.Transform; at != null; at = at.Parent)
            if (at == panel.Transform) return true;
        return false;
    }

    /// <summary>Frames the control that keys and pads act on.</summary>
    private void FollowSelection(Box panel)
    {
        if (focusFrame == null)
        {
            focusFrame = ui.Surface(panel, "Focus", Surface.Bronze, 3);
            focusFrame.IsHollow = true;
        }
        var shown = IsSelectedIn(panel);
        if (shown && focusFrame.Transform.Parent != Focus.Selected!.Transform)
        {
            focusFrame.Transform.SetParent(Focus.Selected.Transform, keepWorldPlace: false);
            focusFrame.Box.Fill(-6);
            focusFrame.Box.Reorder(int.MaxValue);
        }
        if (focusFrame.Owner.ActiveSelf != shown) focusFrame.Owner.SetActive(shown);
    }
}
