using System.Globalization;
using Battlefield.Audio;

namespace Harness.Battlefield;

/// <summary>Records what a player would hear, frame by frame, and measures how loud it is. It takes the place of the sound output.</summary>
internal sealed class SoundRecorder : IDisposable
{
    /// <summary>
    /// Hundredths of a second over which loudness is measured, three seconds as usual for broadcasts, and between two such
    /// measurements.
    /// </summary>
    private const int Window = 300, Step = 10;

    private readonly Mixer mixer = AudioListener.Mixer;
    private readonly List<float> left = [], right = [];
    private readonly SortedDictionary<string, int> soundCounts = [];
    private readonly BattleSounds? battle = BattleSounds.Instance.OrNull();
    private float[] buffer = [];

    public SoundRecorder()
    {
        mixer.IsRecorded = true;
        if (battle != null) battle.Began += Note;
    }

    /// <summary>Names of the sounds that began, and how often each did.</summary>
    public string SoundCounts => string.Join(", ", soundCounts.Select(static sound => $"{sound.Key} {sound.Value}"));

    public void Record(float seconds)
    {
        var frames = (int)MathF.Round(seconds * mixer.Rate);
        if (buffer.Length != 2 * frames) buffer = new float[2 * frames];
        mixer.Record(buffer);
        for (var i = 0; i < buffer.Length; i += 2)
        {
            left.Add(buffer[i]);
            right.Add(buffer[i + 1]);
        }
    }

    /// <summary>Returns the median loudness, that of the quietest and of the loudest moment, and the highest peak.</summary>
    public string Measure()
    {
        var (leftPowers, rightPowers) = (Loudness.StepPowers([.. left], mixer.Rate), Loudness.StepPowers([.. right], mixer.Rate));
        List<float> levels = [];
        for (var i = 0; i + Window <= leftPowers.Length; i += Step)
            levels.Add(Loudness.ToLufs(
                (leftPowers.AsSpan(i, Window).ToArray().Sum() + rightPowers.AsSpan(i, Window).ToArray().Sum()) / (Window * mixer.Rate / 100)));
        if (levels.Count == 0) return "too short to be measured";
        var loudest = levels.IndexOf(levels.Max()) * Step / 100f;
        levels.Sort();
        var peak = left.Concat(right).Max(MathF.Abs);
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{left.Count / mixer.Rate} s at {levels[levels.Count / 2]:0.0} LUFS, from {levels[0]:0.0} to {levels[^1]:0.0} at {loudest:0} s, "
            + $"peak {20 * MathF.Log10(peak):0.0} dB");
    }

    /// <summary>Saves the sound as a WAV file with 16 bits.</summary>
    public void Save(string path)
    {
        using BinaryWriter file = new(File.Create(path));
        const int header = 36, formatBytes = 16, channels = 2, frameBytes = channels * sizeof(short);
        file.Write("RIFF"u8);
        file.Write(header + left.Count * frameBytes);
        file.Write("WAVEfmt "u8);
        file.Write(formatBytes);
        file.Write((short)1);   // whole numbers, not compressed
        file.Write((short)channels);
        file.Write(mixer.Rate);
        file.Write(mixer.Rate * frameBytes);
        file.Write((short)frameBytes);
        file.Write((short)(8 * sizeof(short)));
        file.Write("data"u8);
        file.Write(left.Count * frameBytes);
        for (var i = 0; i < left.Count; i++)
        {
            file.Write((short)(left[i] * short.MaxValue));
            file.Write((short)(right[i] * short.MaxValue));
        }
    }

    public void Dispose()
    {
        mixer.IsRecorded = false;
        if (battle != null) battle.Began -= Note;
    }

    private void Note(SoundClip clip)
    {
        var slot = clip.Name.TrimEnd([.. "0123456789"]);
        soundCounts[slot] = soundCounts.GetValueOrDefault(slot) + 1;
    }
}
