namespace Roguelike.Hud;

/// <summary>Shows the keys of the keyboard or the buttons of the gamepad, depending on which the player uses.</summary>
internal sealed class InputHints
{
    /// <summary>Whether a gamepad was used last, so that the following run begins with its hints.</summary>
    private static bool wasPad;

    private readonly List<Box> keyCaps = [], padCaps = [];
    private readonly List<(Label Label, string Keys, string Pad)> hints = [];

    public event Action? Changed;

    public bool IsPad { get; private set; }

    public string AbilityKey(int slot) => IsPad ? AbilityBar.PadKeys[slot] : KeyCaps.Of(AbilityBar.SlotKeys[slot]);

    /// <summary>Called in every frame.</summary>
    /// <param name="glassGivesWay">Whether a gamepad has taken over from the controls on a touch screen.</param>
    public void Refresh(bool glassGivesWay)
    {
        var pad = GamepadMap.ActiveThisFrame || glassGivesWay || wasPad && !Input.AnyDown && Input.Axis("Mouse X") == 0;
        wasPad = pad;
        if (pad == IsPad) return;
        IsPad = pad;
        foreach (var cap in keyCaps) cap.Owner.SetActive(!pad);
        foreach (var cap in padCaps) cap.Owner.SetActive(pad);
        foreach (var (label, keys, onPad) in hints) LocalizedText.Set(label, pad ? onPad : keys);
        Changed?.Invoke();
    }

    /// <summary>Sets a text that differs between keyboard and gamepad, in place of the label's earlier text.</summary>
    public void SetText(Label label, string keys, string onPad)
    {
        hints.RemoveAll(hint => hint.Label == label);
        hints.Add((label, keys, onPad));
        LocalizedText.Set(label, IsPad ? onPad : keys);
    }

    public void ShowWithKeys(params ReadOnlySpan<Box> boxes)
    {
        foreach (var cap in boxes) cap.Owner.SetActive(!IsPad);
        keyCaps.AddRange(boxes);
    }

    public void ShowWithPad(Box box)
    {
        box.Owner.SetActive(IsPad);
        padCaps.Add(box);
    }

    /// <summary>Adds a key and a gamepad button in the same place, of which one is shown. Returns the key.</summary>
    public Box AddKeyOrButton(Box parent, (string Name, float X) key, (string Name, float X) button, Vector2 anchor, float y, float height)
    {
        var cap = parent.KeyCap(key.Name, anchor, key.X, y, height).Cap.Box;
        ShowWithKeys(cap);
        ShowWithPad(parent.KeyCap(button.Name, anchor, button.X, y, height, onPad: true).Cap.Box);
        return cap;
    }
}
