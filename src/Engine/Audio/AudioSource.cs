namespace Engine.Audio;

/// <summary>
/// Plays one clip at a time from its object's place. The sound goes on while game time stands still, and ends with the object.
/// </summary>
public sealed class AudioSource : Component
{
    private readonly Voice voice = new(AudioListener.Mixer);
    private float volume = 1;

    public SoundClip? Clip
    {
        get => voice.Clip;
        set => voice.Clip = value;
    }

    public bool Loop
    {
        get => voice.Loop;
        set => voice.Loop = value;
    }

    public float Volume
    {
        get => volume;
        set => voice.Volume = volume = value;
    }

    /// <summary>Whether the source is silent while game time stands still, as suits sounds of movement and fire.</summary>
    public bool PausesWithTime { get; set; }

    public float Pitch
    {
        get => voice.Pitch;
        set => voice.Pitch = value;
    }

    /// <summary>Importance, with 0 the highest: when too many sources play, the least important fall silent.</summary>
    public int Priority
    {
        get => voice.Priority;
        set => voice.Priority = value;
    }

    /// <summary>0 sounds the same everywhere, 1 comes wholly from the object's place.</summary>
    public float SpatialBlend
    {
        get => voice.SpatialBlend;
        set => voice.SpatialBlend = value;
    }

    /// <summary>Metres up to which the source is at its loudest.</summary>
    public float Near
    {
        get => voice.MinDistance;
        set => voice.MinDistance = value;
    }

    /// <summary>Metres from which on the source can't be heard.</summary>
    public float Far
    {
        get => voice.MaxDistance;
        set => voice.MaxDistance = value;
    }

    /// <summary>Frequency in hertz above which the sound is muffled; 0 lets all through.</summary>
    public float CutoffHertz
    {
        get => voice.IsMuffled ? voice.Cutoff : 0;
        set => (voice.IsMuffled, voice.Cutoff) = (value > 0, value);
    }

    public bool IsPlaying => voice.Playing;

    /// <summary>Place in the clip, in seconds.</summary>
    public float Position
    {
        get => voice.Time;
        set => voice.Time = value;
    }

    public void Play()
    {
        if (!IsActiveAndEnabled) return;
        voice.Position = Transform.Position;
        voice.Play();
    }

    public void Stop() => voice.Stop();

    protected override void OnLateUpdate()
    {
        if (!voice.Playing) return;
        voice.Position = Transform.Position;
        if (PausesWithTime) voice.Volume = Clock.Delta > 0 ? volume : 0;
    }

    protected override void OnDisable() => Stop();
}
