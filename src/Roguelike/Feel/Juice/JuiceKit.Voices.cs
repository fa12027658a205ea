namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>Most short sounds at a time, and most of them that come from the crowd.</summary>
    private const int Voices = 24, MaxCrowdVoices = 8;

    /// <summary>Metres up to which a sound is at its loudest, and from which it isn't heard.</summary>
    private const float VoiceNear = 2.5f, VoiceFar = 38;

    /// <summary>Factor for the volume of the crowd while a more important sound is heard.</summary>
    private const float DuckedShare = .45f;

    /// <summary>Voices that play short sounds, made when they are needed. They are destroyed with their kit and made anew by the next.</summary>
    private static readonly AudioSource?[] Pool = new AudioSource?[Voices];
    private static readonly Dictionary<string, double> LastPlayed = new(StringComparer.Ordinal);

    /// <summary>Sounds have random numbers of their own, so that a run takes the same course with or without sound.</summary>
    private static readonly Dice SoundDice = new(1913);

    private static AudioSource? warBed;
    private static double duckUntil;

    private static bool Logs => DeveloperSettings.Audio.Is("log");

    /// <summary>Plays a short sound; all of them pass through here. Returns its voice, which a later sound may take over.</summary>
    /// <param name="spatial">Whether the sound comes from its place.</param>
    /// <param name="minInterval">Seconds after an event's last sound in which further ones are dropped.</param>
    public static AudioSource? PlayClip(
        string evt, SoundClip? clip, Vector3 position, float volume, float pitch, int priority, bool spatial = true,
        float minInterval = .03f)
    {
        if (Instance == null || clip is null) return null;
        var now = Clock.RealNow;
        if (LastPlayed.TryGetValue(evt, out var last) && now - last < minInterval) return null;
        var voice = TakeVoice(priority);
        if (voice == null) return null;
        LastPlayed[evt] = now;
        if (DeveloperSettings.Hitch.IsSet) PerfKnobs.FirstUse("clip", clip, clip.Name, $" (in memory, loaded, {clip.Length:0.0} s)");
        voice.Transform.Position = position;
        (voice.Clip, voice.CutoffHertz) = (clip, 0);
        voice.Volume = volume * SoundDice.Between(.92f, 1.08f) * (priority >= PriCrowd && now < duckUntil ? DuckedShare : 1);
        (voice.Pitch, voice.Priority) = (pitch, priority);
        voice.SpatialBlend = !spatial ? 0 : priority >= PriCrowd ? .9f : .7f;
        voice.Play();
        LogSound(evt, clip, voice.Volume, pitch);
        return voice;
    }

    public static void StartWarBed()
    {
        if (Instance == null || warBed != null || Clips.First("warDrumsLoop") is not { } drums) return;
        warBed = Instance.Loop("war-bed", drums, .22f);
        warBed.Priority = PriLoop;
    }

    public static void StopWarBed()
    {
        if (warBed == null) return;
        warBed.DestroyNow();
        warBed = null;
    }

    /// <summary>Gives a moving object a looping sound for as long as it exists.</summary>
    public static void AttachLoop(SceneObject host, LoopKind kind, float volume, float pitch)
    {
        var (slot, evt) = kind switch
        {
            LoopKind.Roll => ("rollLoop", "roll-loop"),
            LoopKind.Flight => ("rockFlightLoop", "flight-loop"),
            LoopKind.Blaze => ("blazeLoop", "blaze-loop"),
        };
        if (Instance == null || Clips.First(slot) is not { } clip) return;
        var source = host.Add<AudioSource>();
        Configure(source, PriLoop);
        (source.Clip, source.Loop, source.Volume, source.Pitch, source.SpatialBlend) = (clip, true, volume, pitch, .7f);
        source.PausesWithTime = true;
        source.Play();
        LogSound(evt, clip, volume, pitch);
    }

    /// <summary>Lowers the crowd's sounds for a while, so that a more important one is heard.</summary>
    internal static void Duck(float seconds) => duckUntil = Math.Max(duckUntil, Clock.RealNow + seconds);

    /// <summary>Returns a fixed number from 0 to 1 for each seed.</summary>
    internal static float Hash01(int seed) => (uint)seed * 2654435761u % 1000 / 999f;

    private static void Configure(AudioSource source, int priority) =>
        (source.Priority, source.Near, source.Far) = (priority, VoiceNear, VoiceFar);

    /// <summary>Returns an idle voice, or else the one of equal or less importance that would end first, or null.</summary>
    private static AudioSource? TakeVoice(int priority)
    {
        AudioSource? idle = null, weakest = null;
        var (shortest, crowd) = (float.PositiveInfinity, 0);
        for (var i = 0; i < Voices; i++)
        {
            var voice = Pool[i];
            if (voice == null)
            {
                if (idle == null) idle = Pool[i] = MakeVoice(i, priority);
                continue;
            }
            if (!voice.IsPlaying || voice.Clip is not { } clip)
            {
                if (idle == null) idle = voice;
                continue;
            }
            if (voice.Priority >= PriCrowd) crowd++;
            if (voice.Priority < priority) continue;
            var secondsLeft = (clip.Length - voice.Position) / MathF.Max(voice.Pitch, .1f);
            if (secondsLeft < shortest) (shortest, weakest) = (secondsLeft, voice);
        }
        if (priority >= PriCrowd && crowd >= MaxCrowdVoices) return null;
        return idle != null ? idle : weakest;
    }

    private static AudioSource MakeVoice(int index, int priority)
    {
        var voice = new SceneObject($"Voice{index}", Instance!.Transform).Add<AudioSource>();
        Configure(voice, priority);
        return voice;
    }

    private static void LogSound(string evt, SoundClip clip, float volume, float pitch)
    {
        if (Logs) Log.Info($"[Audio] {evt} -> {clip.Name} vol {volume:0.00} pitch {pitch:0.00}");
    }

    private void StartAmbience(ArenaAir air, string slot, float volume)
    {
        if (Clips.First(slot) is { } clip) air.AddLoop(Loop("ambience", clip, volume));
    }

    private AudioSource Loop(string evt, SoundClip clip, float volume)
    {
        var source = Add<AudioSource>();
        (source.Clip, source.Loop, source.Volume) = (clip, true, volume);
        source.Play();
        LogSound(evt, clip, volume, 1);
        return source;
    }
}
