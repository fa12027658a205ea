using Engine.Audio;

namespace Varrow.EngineRuntime;

/// <summary>
/// Where the battle tells what is worth feeling, and those who show and sound it listen. Everyone is told before the call
/// returns, in the order in which they came. Whoever listens deals with errors of its own.
/// </summary>
public static class GameplayFeedbackEvents
{
    public static event Action<GameplayFeedbackEvent>? Raised;

    /// <summary>Tells of something; without a position it happened where its target is.</summary>
    public static void Raise(
        GameplayFeedbackEventType type,
        Transform? target,
        Vector3 position = default,
        bool isBoss = false,
        float amount = 0,
        float normalizedValue = 0,
        IReadOnlyList<SoundClip>? audioClips = null)
    {
        if (target != null && Vectors.Near(position, Vector3.Zero)) position = target.Position;
        Raise(new(type, target, position, isBoss, amount, normalizedValue, audioClips));
    }

    public static void Raise(GameplayFeedbackEvent feedbackEvent) => Raised?.Invoke(feedbackEvent);
}
