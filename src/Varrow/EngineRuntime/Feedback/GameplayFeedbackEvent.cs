using Engine.Audio;

namespace Varrow.EngineRuntime;

/// <summary>One thing worth feeling.</summary>
/// <param name="Target">Whom it happened to; nobody for what only strikes the ground.</param>
/// <param name="Amount">The health that this change took.</param>
/// <param name="NormalizedValue">The share of health that is left.</param>
/// <param name="AudioClips">Sounds that whoever tells of it wants to be heard.</param>
public readonly record struct GameplayFeedbackEvent(
    GameplayFeedbackEventType Type,
    Transform? Target = null,
    Vector3 Position = default,
    bool IsBoss = false,
    float Amount = 0,
    float NormalizedValue = 0,
    IReadOnlyList<SoundClip>? AudioClips = null);
