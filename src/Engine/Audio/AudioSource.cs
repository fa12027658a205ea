using System.Numerics;

namespace Engine.Audio;

/// <summary>Plays one clip at a time, from where its object is. It goes on while game time stands still.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice voice = new();

    public SoundClip? Clip { get; set; }

    public bool Loop { get; set; }

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    /// <summary>0 is the most important; when too many play, the others fall silent.</summary>
    public int Priority { get; set; } = 128;

    /// <summary>0 sounds the same everywhere, 1 comes wholly from its place.</summary>
    public float Spatial { get; set; }

    /// <summary>Up to here it is at its loudest.</summary>
    public float Near { get; set; } = 1;

    /// <summary>From here on it can't be heard.</summary>
    public float Far { get; set; } = 50;

    /// <summary>Frequencies above are muffled; 0 lets all through.</summary>
    public float Muffle { get; set; }

    public bool IsPlaying => voice.IsPlaying;

    /// <summary>Where in the clip it is, in seconds.</summary>
    public float Position
    {
        get => (float)(voice.Place / (Clip?.Rate ?? SoundClip.StandardRate));
        set => voice.Place = value * (Clip?.Rate ?? SoundClip.StandardRate);
    }

    public void Play()
    {
        if (Clip is null || !IsActiveAndEnabled) return;
        Follow();
        voice.Start(Clip);
        Mixer.Add(this, voice);
    }

    public void Stop() => voice.Stop();

    protected override void OnDisable() => Stop();

    /// <summary>Works out how loud each ear hears it. Main thread.</summary>
    internal void Follow()
    {
        var (left, right) = (Volume, Volume);
        var ear = AudioListener.Current;
        if (Spatial > 0 && ear is not null)
        {
            var way = ear.Transform.PointToLocal(Transform.Position);
            var distance = way.Length();
            var reach = Far > Near ? Math.Clamp((Far - distance) / (Far - Near), 0, 1) : distance <= Near ? 1 : 0;
            var gain = 1 - Spatial + Spatial * reach;
            var side = distance > .1f ? way.X / distance * Spatial * .7f : 0;
            left *= gain * MathF.Min(1, 1 - side);
            right *= gain * MathF.Min(1, 1 + side);
        }
        voice.Set(new Vector2(left, right), Pitch, Loop, Muffle, Priority);
    }
}
