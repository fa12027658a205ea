using Engine.Audio;

namespace Content.Sounds;

/// <summary>Finished clips by the slot that plays them.</summary>
public sealed class ClipSet(IReadOnlyDictionary<string, SoundClip[]> slots)
{
    public IEnumerable<string> Slots => slots.Keys;

    /// <summary>All takes of a slot.</summary>
    public SoundClip[] this[string slot] =>
        slots.TryGetValue(slot, out var takes)
            ? takes
            : throw new ArgumentException($"There is no sound slot \"{slot}\".", nameof(slot));
}
