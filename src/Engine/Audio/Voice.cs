using System.Numerics;

namespace Engine.Audio;

/// <summary>
/// Plays one clip at a time. The game sets a voice up and starts it; the mixer plays it and advances its place. It needs no clean-up:
/// once it has ended, nothing refers to it.
/// </summary>
public sealed class Voice(Mixer mixer)
{
    private SoundClip? clip;
    private Vector3 position;

    /// <summary>Place in the clip, in samples.</summary>
    private double samplePosition;
    private bool playing;

    /// <summary>Counts the starts, stops and jumps, by which the playhead notices that it must begin anew.</summary>
    private int startCount;

    /// <summary>The mixer's own state of this voice, which only the mixer touches.</summary>
    internal readonly Playhead Head = new();

    /// <summary>The clip to play; setting another one stops the present one.</summary>
    public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (ReferenceEquals(clip, value)) return;
            lock (mixer.Gate)
            {
                Halt();
                clip = value;
            }
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Speed of playing: 2 is an octave up and half as long.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Importance from 0, the highest, to 256: when too many voices play, the least important fall silent.</summary>
    public int Priority { get; set; } = 128;

    /// <summary>0 plays into both ears alike, 1 places the sound in space.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres up to which the sound is at full volume.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>Metres from which on the share that lies in space is silent.</summary>
    public float MaxDistance { get; set; } = 500;

    /// <summary>Whether the sound is muffled above the cutoff.</summary>
    public bool IsMuffled { get; set; }

    /// <summary>In hertz.</summary>
    public float Cutoff { get; set; } = 5000;

    public Vector3 Position
    {
        get => position;
        set
        {
            lock (mixer.Gate) position = value;
        }
    }

    public bool Playing => Volatile.Read(ref playing);

    /// <summary>Place in the clip, in seconds. Set before playing, it says where to begin.</summary>
    public float Time
    {
        get
        {
            lock (mixer.Gate) return (float)(samplePosition / (clip?.SampleRate ?? SoundClip.Rate));
        }
        set
        {
            lock (mixer.Gate)
            {
                samplePosition = clip is null ? 0 : Math.Clamp(value * (double)clip.SampleRate, 0, clip.Samples.Length);
                startCount++;
            }
        }
    }

    /// <summary>Starts the clip, or starts it anew if it is playing.</summary>
    public void Play()
    {
        lock (mixer.Gate)
        {
            if (clip is null) return;
            if (playing) samplePosition = 0;
            playing = true;
            startCount++;
            mixer.Join(this);
        }
    }

    public void Stop()
    {
        lock (mixer.Gate) Halt();
    }

    private void Halt()
    {
        playing = false;
        samplePosition = 0;
        startCount++;
    }

    /// <summary>Hands the game's settings to the playhead. The caller holds the mixer's gate.</summary>
    internal void UpdateHead(Listener listener)
    {
        var (left, right) = listener.Gains(position, SpatialBlend, MinDistance, MaxDistance);
        Head.Follow(playing ? clip : null, startCount, samplePosition,
            new VoiceSettings(Pitch, Loop, Volume * left, Volume * right, IsMuffled ? Cutoff : 0, Priority));
    }

    /// <summary>
    /// Takes over how far the playhead came, unless the game has changed the voice since. False once nothing is left to play. The
    /// caller holds the mixer's gate.
    /// </summary>
    internal bool Settle()
    {
        if (Head.Start != startCount) return true;
        if (playing) (samplePosition, playing) = Head.Ended ? (0, false) : (Head.Place, true);
        return playing;
    }

    /// <summary>Advances without a sound. False once the clip has ended. The caller holds the mixer's gate.</summary>
    internal bool AdvanceSilently(float seconds)
    {
        if (!playing || clip is null) return false;
        var length = clip.Samples.Length;
        samplePosition += MathF.Max(Pitch, 0) * seconds * (double)clip.SampleRate;
        if (samplePosition < length) return true;
        if (Loop) samplePosition %= length;
        else Halt();
        return playing;
    }
}
