namespace Roguelike.Feel;

/// <summary>The clips of the fight by the name of their slot. A slot may hold several takes; an empty one is silent.</summary>
public sealed class ClipBook
{
    private readonly Dictionary<string, SoundClip[]> slots = new(StringComparer.Ordinal);

    /// <summary>All takes of a slot, none when nobody filled it.</summary>
    public SoundClip[] this[string slot]
    {
        get => slots.GetValueOrDefault(slot, []);
        set => slots[slot] = value;
    }

    /// <summary>The only clip, or the first take.</summary>
    public SoundClip? First(string slot) => this[slot] is [var first, ..] ? first : null;

    /// <summary>The slot itself, or another that stands in for it while it is empty.</summary>
    public string Filled(string slot, string standIn) => this[slot].Length > 0 ? slot : standIn;
}
