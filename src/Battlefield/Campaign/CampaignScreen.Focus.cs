using Battlefield.Hud;
using Engine.Input;

namespace Battlefield.Campaign;

// The button on which keys and gamepads act.
public abstract partial class CampaignScreen
{
    /// <summary>Whether the player uses keys or a gamepad, so that every screen marks the button that they would press.</summary>
    private static bool marksFocus;

    private Button? firstFocus;

    /// <summary>Lets keys and gamepads reach all buttons that exist by now, beginning at <paramref name="button"/>.</summary>
    protected void SetFirstFocus(Button button)
    {
        firstFocus = button;
        FocusHalo.Around([.. Button.All]);
    }

    private void MoveFocus()
    {
        GamepadMap.LeaveTextField();
        if (TextField.TookKeys) return;
        var step = GamepadMap.DPadPush;
        // A player with a mouse needs no mark.
        if (Input.Down(Key.MouseLeft)) marksFocus = false;
        else if (GamepadMap.ActiveThisFrame || Input.Down(Key.Return) || Input.Down(Key.Tab) || Input.Axis("Horizontal") != 0
            || Input.Axis("Vertical") != 0) marksFocus = true;
        if (Focus.Selected != null)
        {
            if (step != default) Focus.Move(step);
        }
        else if (marksFocus)
            Focus.Selected = openPanel == null ? firstFocus.OrNull() : Button.All.FirstOrDefault(static button => button.IsUsable);
        if (Focus.Selected.OrNull() is { } chosen && chosen.Owner.GetInChildren<FocusHalo>(includeInactive: true) == null) FocusHalo.Around(chosen);
        if (openPanel != null && Input.Down(Key.Tab)) Find.First<TextField>().OrNull()?.Enter();
    }
}
