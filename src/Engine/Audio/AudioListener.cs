namespace Engine.Audio;

/// <summary>The player's ears in the scene. If several are enabled, the last one enabled hears.</summary>
[Order(1000)]   // after everything that moves the ears
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Ears = [];

    // Without loudspeakers sounds still have to end on time, since the game waits for free voices.
    static AudioListener() => Stages.Sound = static () =>
    {
        if (Mixer is { HasDevice: false, IsRecorded: false }) Mixer.AdvanceSilently(Clock.RealDelta);
    };

    /// <summary>The mixer that all sources play into.</summary>
    public static Mixer Mixer { get; } = new();

    /// <summary>The listener that hears now.</summary>
    public static AudioListener? Current => Ears.Count > 0 ? Ears[^1] : null;

    protected override void OnEnable() => Ears.Add(this);

    protected override void OnDisable() => Ears.Remove(this);

    protected override void OnLateUpdate()
    {
        if (ReferenceEquals(Ears[^1], this)) Mixer.Listener = new(Transform.Position, Transform.Right);
    }
}
