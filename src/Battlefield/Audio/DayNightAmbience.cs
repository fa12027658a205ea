using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>
/// The sounds that are heard when nothing happens: the open air by day, the silence of the night, and the change from one to the other.
/// </summary>
internal sealed class DayNightAmbience(Mixer mixer, ClipSet clips)
{
    private readonly Voice day = Make(mixer, clips, "background"), night = Make(mixer, clips, "nightBackground");
    private bool? isNight;

    /// <param name="dark">Darkness from 0, full day, to 1, full night.</param>
    /// <returns>Name of the sound of a night that has just fallen, or of a morning; otherwise null.</returns>
    public string? Follow(float dark, float volume)
    {
        (day.Volume, night.Volume) = (volume * MathF.Sqrt(1 - dark), volume * MathF.Sqrt(dark));
        var (before, now) = (isNight, dark > .5f);
        isNight = now;
        return before is null || before == now ? null : now ? "nightFalls" : "morningComes";
    }

    public void Stop()
    {
        day.Stop();
        night.Stop();
    }

    private static Voice Make(Mixer mixer, ClipSet clips, string slot)
    {
        Voice voice = new(mixer) { Clip = clips[slot][0], Loop = true, Volume = 0, Priority = 0 };
        voice.Play();
        return voice;
    }
}
