using Engine.Audio;

namespace Content.Sounds;

/// <summary>Finished clips, by the name of the slot that plays them.</summary>
public sealed class ClipSet(IReadOnlyDictionary<string, SoundClip[]> slots)
{
    public IEnumerable<string> Slots => slots.Keys;

    /// <summary>Returns all takes of a slot, which are variants of one sound.</summary>
    public SoundClip[] this[string slot] =>
        slots.TryGetValue(slot, out var takes)
            ? takes
            : throw new ArgumentException($"There is no sound slot \"{slot}\".", nameof(slot));
}
