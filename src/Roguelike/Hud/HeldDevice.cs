namespace Roguelike.Hud;

/// <summary>The screen names what the player holds: keys, or the buttons of a pad.</summary>
internal sealed class HeldDevice
{
    /// <summary>The next run's screen begins with what was held at the end of the last.</summary>
    private static bool wasPad;

    private readonly List<Box> keyCaps = [], padCaps = [];
    private readonly List<(Label Label, string Keys, string Pad)> hints = [];

    public event Action? Changed;

    public bool IsPad { get; private set; }

    public string AbilityKey(int slot) => IsPad ? AbilityBar.PadKeys[slot] : KeyCaps.Of(AbilityBar.SlotKeys[slot]);

    /// <summary>Every frame.</summary>
    /// <param name="glassGivesWay">A pad has taken over from the controls on the glass.</param>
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

    /// <summary>A text that is another one for whoever holds a pad. What it said before is forgotten.</summary>
    public void Say(Label label, string keys, string onPad)
    {
        hints.RemoveAll(hint => hint.Label == label);
        hints.Add((label, keys, onPad));
        LocalizedText.Set(label, IsPad ? onPad : keys);
    }

    public void OnlyWithKeys(params ReadOnlySpan<Box> shown)
    {
        foreach (var cap in shown) cap.Owner.SetActive(!IsPad);
        keyCaps.AddRange(shown);
    }

    public void OnlyWithPad(Box shown)
    {
        shown.Owner.SetActive(IsPad);
        padCaps.Add(shown);
    }

    /// <summary>Two caps in one place. Answers the key's.</summary>
    public Box KeyOrButton(Box parent, (string Name, float X) key, (string Name, float X) button, Vector2 anchor, float y, float height)
    {
        var cap = parent.KeyCap(key.Name, anchor, key.X, y, height).Cap.Box;
        OnlyWithKeys(cap);
        OnlyWithPad(parent.KeyCap(button.Name, anchor, button.X, y, height, onPad: true).Cap.Box);
        return cap;
    }
}
