using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>Plays the sound of the open air by day on the pages between battles, as softly as in a battle.</summary>
public sealed class MenuAmbience : Component
{
    private const float FadeSeconds = 1.5f;

    private DayNightAmbience? air;

    protected override void OnStart()
    {
        if (!BattleSounds.IsMuted) Run(Begin());
    }

    protected override void OnDestroy() => air?.Stop();

    private IEnumerator<Wait> Begin()
    {
        // Sounds are made on all cores, which the page's first frames need as well.
        if (BattleSounds.Clips is null) yield return Wait.RealSeconds(1);
        BattleSounds.Prepare();
        ClipSet? clips;
        while ((clips = BattleSounds.Clips) is null) yield return Wait.Frame;
        air = new(AudioListener.Mixer, clips);
        for (var share = 0f; share < 1;)
        {
            yield return Wait.Frame;
            share = MathF.Min(share + Clock.RealDelta / FadeSeconds, 1);
            air.Follow(dark: 0, share * BattleSounds.AmbienceVolume);
        }
    }
}
