using System.Numerics;

namespace Engine.Audio;

/// <summary>
/// One thing that can sound at a time. The game sets it up and starts it; the mixer plays it and moves its place on. It
/// needs no clean-up: once it has ended, nothing holds it.
/// </summary>
public sealed class Voice(Mixer mixer)
{
    private SoundClip? clip;
    private Vector3 position;
    private double place;
    private bool playing;
    private int start;

    /// <summary>What the mixer plays by itself; only it touches this.</summary>
    internal readonly Playhead Head = new();

    /// <summary>Another clip ends the one that plays.</summary>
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

    /// <summary>2 is an octave up and half as long.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>0 is the most important, 256 the least: when too many sound at once, the least important fall silent.</summary>
    public int Priority { get; set; } = 128;

    /// <summary>0 plays into both ears alike, 1 places the sound in space.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Up to this distance the sound is at its full volume.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>From this distance on nothing is left of the share that lies in space.</summary>
    public float MaxDistance { get; set; } = 500;

    /// <summary>Whether the sound is dulled above the cutoff.</summary>
    public bool LowPass { get; set; }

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

    /// <summary>How far into the clip it is, in seconds. Set before playing, it says where to begin.</summary>
    public float Time
    {
        get
        {
            lock (mixer.Gate) return (float)(place / (clip?.Pace ?? SoundClip.Rate));
        }
        set
        {
            lock (mixer.Gate)
            {
                place = clip is null ? 0 : Math.Clamp(value * (double)clip.Pace, 0, clip.Samples.Length);
                start++;
            }
        }
    }

    /// <summary>Starts the clip; one that plays already begins anew.</summary>
    public void Play()
    {
        lock (mixer.Gate)
        {
            if (clip is null) return;
            if (playing) place = 0;
            playing = true;
            start++;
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
        place = 0;
        start++;
    }

    /// <summary>Hands the wishes of the game to the playhead. Under the gate.</summary>
    internal void Brief(Listener listener)
    {
        var (left, right) = listener.Gains(position, SpatialBlend, MinDistance, MaxDistance);
        Head.Follow(playing ? clip : null, start, place,
            new Wish(Pitch, Loop, Volume * left, Volume * right, LowPass ? Cutoff : 0, Priority));
    }

    /// <summary>
    /// Takes over how far the playhead came, unless the game has decided otherwise. Under the gate. False once nothing is left to
    /// play.
    /// </summary>
    internal bool Settle()
    {
        if (Head.Start != start) return true;
        if (playing) (place, playing) = Head.Ended ? (0, false) : (Head.Place, true);
        return playing;
    }

    /// <summary>Lets time pass without a sound. Under the gate. False once the clip has ended.</summary>
    internal bool Pass(float seconds)
    {
        if (!playing || clip is null) return false;
        var length = clip.Samples.Length;
        place += MathF.Max(Pitch, 0) * seconds * (double)clip.Pace;
        if (place < length) return true;
        if (Loop) place %= length;
        else Halt();
        return playing;
    }
}
