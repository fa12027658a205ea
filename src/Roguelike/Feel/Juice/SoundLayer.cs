namespace Roguelike.Feel;

/// <summary>One of the sounds that are played together for an event.</summary>
/// <param name="Event">Name in the log, by which the interval is counted.</param>
/// <param name="Slot">Slot of <see cref="JuiceKit.Clips"/> from which one of the clips is played.</param>
/// <param name="Jitter">Most by which the pitch changes at random, up or down.</param>
/// <param name="Interval">Seconds that must pass before it may play again.</param>
internal readonly record struct SoundLayer(
    string Event, string Slot, float Volume, float Pitch, float Jitter, int Priority, float Interval = .03f);
