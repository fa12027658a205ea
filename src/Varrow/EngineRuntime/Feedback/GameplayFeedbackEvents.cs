using Engine.Audio;

namespace Varrow.EngineRuntime;

/// <summary>
/// Passes events of a battle to the code that shows them and plays their sounds. Listeners are called at once, in the order in which
/// they were added, and must handle their own errors.
/// </summary>
public static class GameplayFeedbackEvents
{
    public static event Action<GameplayFeedbackEvent>? Raised;

    /// <summary>Reports an event. Without a position, it happened where its target is.</summary>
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
