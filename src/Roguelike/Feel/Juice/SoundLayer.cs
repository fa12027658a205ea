namespace Roguelike.Feel;

/// <summary>One clip of a sound event.</summary>
/// <param name="Event">Names it in the log, and is what its shortest interval is counted by.</param>
/// <param name="Jitter">How far its pitch strays to both sides.</param>
/// <param name="Interval">Seconds that must pass before it may play again.</param>
internal readonly record struct SoundLayer(
    string Event, string Slot, float Volume, float Pitch, float Jitter, int Priority, float Interval = .03f);
