namespace Roguelike.Feel;

/// <summary>Clips of the fight by the name of their slot. A slot may hold several variants of a sound; an empty one is silent.</summary>
public sealed class ClipLibrary
{
    private readonly Dictionary<string, SoundClip[]> slots = new(StringComparer.Ordinal);

    /// <summary>All clips of a slot, or none if it is empty.</summary>
    public SoundClip[] this[string slot]
    {
        get => slots.GetValueOrDefault(slot, []);
        set => slots[slot] = value;
    }

    /// <summary>Returns the first clip of a slot, or null if it is empty.</summary>
    public SoundClip? First(string slot) => this[slot] is [var first, ..] ? first : null;

    /// <summary>Returns the slot's name, or that of its stand-in while the slot is empty.</summary>
    public string Filled(string slot, string standIn) => this[slot].Length > 0 ? slot : standIn;
}
