using Engine.Audio;

namespace Varrow.EngineRuntime;

/// <summary>An event in a battle that players should see, hear or feel.</summary>
/// <param name="Target">The object that it happened to; null when only the ground was struck.</param>
/// <param name="Amount">Health that was lost by it.</param>
/// <param name="NormalizedValue">Share of health that is left.</param>
/// <param name="AudioClips">Sounds that should be played for it.</param>
public readonly record struct GameplayFeedbackEvent(
    GameplayFeedbackEventType Type,
    Transform? Target = null,
    Vector3 Position = default,
    bool IsBoss = false,
    float Amount = 0,
    float NormalizedValue = 0,
    IReadOnlyList<SoundClip>? AudioClips = null);
