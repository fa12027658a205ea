namespace Engine.Audio;

/// <summary>Mixes all that plays. A device asks it for sound, or a test does.</summary>
public static class Mixer
{
    private const int MostVoices = 48;

    /// <summary>Where the limiter begins to hold loud moments back.</summary>
    private const float Ceiling = .92f;

    private static readonly List<(AudioSource Source, Voice Voice)> Playing = [];
    private static readonly Lock Turn = new();
    private static Voice[] voices = [];
    private static float limit = 1;

    static Mixer() => Stages.Sound = Follow;

    /// <summary>For everything, from 0 to 1.</summary>
    public static float Volume { get; set; } = 1;

    public static int Count => Playing.Count;

    /// <summary>Fills a stretch of stereo sound, left before right. Any thread.</summary>
    public static void Mix(Span<float> into, int rate)
    {
        into.Clear();
        lock (Turn)
            for (var i = 0; i < voices.Length; i++) voices[i].Mix(into, rate, audible: i < MostVoices);
        var recover = MathF.Exp(-1f / (rate * .15f));
        for (var i = 0; i < into.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(into[i]), MathF.Abs(into[i + 1])) * Volume;
            limit = MathF.Min(peak > Ceiling ? Ceiling / peak : 1, 1 - (1 - limit) * recover);
            into[i] *= limit * Volume;
            into[i + 1] *= limit * Volume;
        }
    }

    internal static void Add(AudioSource source, Voice voice)
    {
        if (!Playing.Exists(playing => playing.Voice == voice)) Playing.Add((source, voice));
        Publish();
    }

    private static void Follow()
    {
        if (Playing.Count == 0) return;
        Playing.RemoveAll(static playing => !playing.Voice.IsPlaying);
        foreach (var (source, _) in Playing)
            if (!source.IsDestroyed) source.Follow();
        Publish();
    }

    /// <summary>The most important voices first, and the louder of two equals.</summary>
    private static void Publish()
    {
        Playing.Sort(static (a, b) =>
            a.Voice.Priority != b.Voice.Priority
                ? a.Voice.Priority.CompareTo(b.Voice.Priority)
                : b.Voice.Loudness.CompareTo(a.Voice.Loudness));
        lock (Turn)
        {
            if (voices.Length != Playing.Count) voices = new Voice[Playing.Count];
            for (var i = 0; i < voices.Length; i++) voices[i] = Playing[i].Voice;
        }
    }
}
