/*
 * Switches the hints between keyboard and pad when the device in use changes. Builders register
 * caps through KeyOrButton and texts in hintsByDevice, and RefreshKeys flips them together. New
 * pad caps start hidden, which agrees with padKeys starting as false.
 */
namespace Roguelike.Hud;

/// <summary>The screen names what the player holds: keys, or the buttons of a pad.</summary>
public sealed partial class RoguelikeHUD
{
    private readonly List<Box> keyCaps = [], padCaps = [];
    private readonly List<(Label Label, string Keys, string Pad)> hintsByDevice = [];
    private bool padKeys;

    private void RefreshKeys()
    {
        // A pad in use or hidden touch controls turn pad mode on. It then lasts until something is
        // pressed or the mouse moves sideways, so an idle pad does not make the hints flicker.
        var pad = GamepadMap.ActiveThisFrame || touch != null && touch.Hidden || padKeys && !Input.AnyDown && Input.Axis("Mouse X") == 0;
        if (pad == padKeys) return;
        padKeys = pad;
        for (var i = 0; i < abilitySlots.Length; i++) abilitySlots[i].SetKey(pad ? AbilityBar.PadKeys[i] : KeyCaps.Of(AbilityBar.SlotKeys[i]));
        foreach (var cap in keyCaps) cap.Owner.SetActive(!pad);
        foreach (var cap in padCaps) cap.Owner.SetActive(pad);
        foreach (var (label, keys, onPad) in hintsByDevice) LocalizedText.Set(label, pad ? onPad : keys);
        if (!Touch) RebuildHint();
    }

    private Box KeyOrButton(Box parent, (string Name, float X) key, (string Name, float X) button, Vector2 anchor, float y, float height)
    {
        var cap = parent.KeyCap(key.Name, anchor, key.X, y, height).Cap.Box;
        keyCaps.Add(cap);
        var onPad = parent.KeyCap(button.Name, anchor, button.X, y, height, onPad: true).Cap.Box;
        onPad.Owner.SetActive(false);
        padCaps.Add(onPad);
        return cap;
    }
}
