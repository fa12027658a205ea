using System.Globalization;
using System.Numerics;
using Battlefield.Audio;

namespace Harness.Battlefield;

/// <summary>
/// Films one spot of the screen until a sound begins, and a little longer. The picture shows each frame above the sound that was heard
/// meanwhile. The report says how long after the most sudden change in the picture the sound begins.
/// </summary>
internal sealed class SoundSyncStrip : IDisposable
{
    /// <summary>Frames that are kept from before the sound, frames that are filmed after it, and frames that the picture shows.</summary>
    private const int Before = 24, After = 12, Shown = 12;

    /// <summary>Pixels of each frame's width and height, and of the height of the sound below it.</summary>
    private const int Side = 200, Wave = 120;

    private static readonly byte[] Paper = [243, 238, 226, 255], Ink = [43, 38, 32, 255], Seen = [40, 140, 60, 255], Heard = [200, 50, 30, 255];

    private readonly List<(Texture Picture, float Change, float[] Sound)> frames = [];
    private readonly Mixer mixer = AudioListener.Mixer;
    private readonly BattleSounds battle = BattleSounds.Instance!;
    private readonly Camera camera;
    private readonly Vector3 place;
    private readonly string sound;
    private bool hasSoundBegun;
    private int soundFrame = -1;

    /// <param name="sound">Beginning of the sound clip's name.</param>
    public SoundSyncStrip(Camera camera, Vector3 place, string sound)
    {
        (this.camera, this.place, this.sound) = (camera, place, sound);
        mixer.IsRecorded = true;
        battle.Began += Note;
    }

    /// <param name="longest">Most seconds to wait for the sound.</param>
    public IEnumerator<Wait> Film(float longest)
    {
        for (var end = Clock.RealNow + longest; Clock.RealNow < end && (soundFrame < 0 || frames.Count < soundFrame + After);)
        {
            yield return Wait.EndOfFrame;
            var samples = new float[2 * (int)MathF.Round(Clock.RealDelta * mixer.Rate)];
            mixer.Record(samples);
            if (Screenshot.Take() is not { } screen) yield break;
            var picture = Cut(screen);
            frames.Add((picture, frames.Count > 0 ? Difference(frames[^1].Picture, picture) : 0, samples));
            if (hasSoundBegun && soundFrame < 0) soundFrame = frames.Count - 1;
            if (soundFrame >= 0 || frames.Count <= Before) continue;
            frames[0].Picture.Dispose();
            frames.RemoveAt(0);
        }
    }

    /// <returns>A line that says how far apart the moment was seen and heard.</returns>
    public string Save(string path)
    {
        if (soundFrame < 0) return $"nothing was heard of {sound}";
        var seenFrame = Enumerable.Range(1, frames.Count - 1).MaxBy(ChangeOfFrame);
        var heardFrame = soundFrame + FindSoundStart();
        var firstShown = Math.Clamp(Math.Min(seenFrame, soundFrame) - Shown / 3, 0, Math.Max(frames.Count - Shown, 0));
        using Texture sheet = new(Shown * Side, Side + Wave, name: "Strip");
        for (var i = 0; i < sheet.Pixels.Length; i += 4) Paper.CopyTo(sheet.Pixels, i);
        for (var i = firstShown; i < Math.Min(firstShown + Shown, frames.Count); i++) Draw(sheet, i, (i - firstShown) * Side, isSeen: i == seenFrame);
        Line(sheet, (int)((heardFrame - firstShown) * Side), 0, Wave, Heard);
        ImageFile.Save(sheet, path);
        var delay = heardFrame - seenFrame;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"heard {delay:0.0} frames ({delay * Clock.FixedFrameSeconds * 1000:0} ms) after it is seen"
            + $"{(MathF.Abs(delay) > 2 ? ", TOO FAR APART" : "")}");
    }

    public void Dispose()
    {
        mixer.IsRecorded = false;
        battle.Began -= Note;
        foreach (var frame in frames) frame.Picture.Dispose();
    }

    private void Note(SoundClip clip) => hasSoundBegun |= clip.Name.StartsWith(sound, StringComparison.Ordinal);

    /// <summary>Returns how much more a frame changes than the three before it do on average, so that people who walk by don't count.</summary>
    private float ChangeOfFrame(int frame) => frames[frame].Change - frames.Take(frame).TakeLast(3).Average(static before => before.Change);

    /// <summary>Returns when the sound becomes loud, in frames after the one in which it was started.</summary>
    private float FindSoundStart()
    {
        var samples = frames.Skip(soundFrame).Take(4).SelectMany(static frame => frame.Sound).ToArray();
        var threshold = samples.Max(MathF.Abs) / 2;
        return (float)Array.FindIndex(samples, sample => MathF.Abs(sample) >= threshold) / frames[soundFrame].Sound.Length;
    }

    private Texture Cut(Texture screen)
    {
        var middle = camera.WorldToScreen(place);
        var left = Math.Clamp((int)middle.X - Side / 2, 0, screen.Width - Side);
        var low = Math.Clamp((int)middle.Y - Side / 2, 0, screen.Height - Side);
        Texture square = new(Side, Side, name: "Part");
        for (var line = 0; line < Side; line++)
            screen.Pixels.AsSpan(((low + line) * screen.Width + left) * 4, Side * 4).CopyTo(square.Pixels.AsSpan(line * Side * 4));
        screen.Dispose();
        return square;
    }

    private static float Difference(Texture one, Texture other)
    {
        var sum = 0L;
        for (var i = 0; i < one.Pixels.Length; i++) sum += Math.Abs(one.Pixels[i] - other.Pixels[i]);
        return sum / (float)one.Pixels.Length;
    }

    private void Draw(Texture sheet, int frame, int left, bool isSeen)
    {
        var (picture, _, samples) = frames[frame];
        for (var line = 0; line < Side; line++)
            picture.Pixels.AsSpan(line * Side * 4, Side * 4).CopyTo(sheet.Pixels.AsSpan(((Wave + line) * sheet.Width + left) * 4));
        for (var x = 0; x < Side; x++)
        {
            var column = samples.AsSpan(x * samples.Length / Side, samples.Length / Side);
            var waveHeight = 1f;
            foreach (var sample in column) waveHeight = MathF.Max(waveHeight, MathF.Abs(sample) * Wave);
            Line(sheet, left + x, (int)(Wave / 2 - waveHeight / 2), (int)(Wave / 2 + waveHeight / 2) + 1, Ink);
        }
        Line(sheet, left, 0, Wave + Side, Paper);
        if (!isSeen) return;
        for (var x = 0; x < Side; x++) Line(sheet, left + x, Wave, Wave + 5, Seen);
    }

    private static void Line(Texture sheet, int x, int from, int to, byte[] colour)
    {
        if (x < 0 || x >= sheet.Width) return;
        for (var y = Math.Max(from, 0); y < Math.Min(to, sheet.Height); y++) colour.CopyTo(sheet.Pixels, (y * sheet.Width + x) * 4);
    }
}
