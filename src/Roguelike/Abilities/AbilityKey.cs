namespace Roguelike.Abilities;

/// <summary>The key and the gamepad button that use the ability of a slot. Hints show the button's short name.</summary>
public sealed record AbilityKey(Key Key, string Pad, Func<bool> IsPadDown)
{
    public static readonly AbilityKey[] OfSlots =
    [
        new(Key.F, "Ⓨ", static () => Input.Down(GamepadMap.Y)), new(Key.G, "Ⓑ", static () => Input.Down(GamepadMap.B)),
        new(Key.V, "RB", static () => Input.Down(GamepadMap.RB)), new(Key.R, "LB", static () => Input.Down(GamepadMap.LB)),
        new(Key.T, "D>", GamepadMap.DPadRightDown), new(Key.C, "D<", GamepadMap.DPadLeftDown),
    ];

    public bool Down => Input.Down(Key) || IsPadDown();
}
