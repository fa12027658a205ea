using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>The sound loops of a battle, for everything that fights, marches, rolls and burns.</summary>
public sealed class CrowdSounds(Mixer mixer, Func<string, SoundClip[]> clips)
{
    private readonly CrowdLoop skirmish = Make(mixer, clips, "skirmishLoop", level: -27, full: 4, drift: 0.05f),
        battle = Make(mixer, clips, "battleLoop", -23, 30, 0.05f),
        march = Make(mixer, clips, "marchLoop", -29, 24, 0), carts = Make(mixer, clips, "cartLoop", -31, 0.6f, 0.07f),
        fire = Make(mixer, clips, "burningLoop", -27, 0.4f, 0.06f);

    /// <summary>Stops all loops at once.</summary>
    public void Stop()
    {
        foreach (var loop in (ReadOnlySpan<CrowdLoop>)[skirmish, battle, march, carts, fire]) loop.Stop();
    }

    public void Follow(ReadOnlySpan<Vector3> fighting, ReadOnlySpan<Vector3> marching, ReadOnlySpan<Vector3> rolling,
        ReadOnlySpan<Vector3> burning, ListenerView view, float fightVolume, float seconds)
    {
        var ear = mixer.Listener;
        // A few fighters are heard one by one. The more there are, the more their sounds merge.
        var fight = CrowdLoudness.Of(fighting, view);
        var merged = Math.Clamp((fight.Weight - 1.5f) / 6, 0, 1);
        skirmish.Follow(fight with { Weight = fight.Weight * (1 - merged) }, fightVolume, ear, seconds);
        battle.Follow(fight with { Weight = fight.Weight * merged }, fightVolume, ear, seconds);
        march.Follow(CrowdLoudness.Of(marching, view), fightVolume, ear, seconds);
        carts.Follow(CrowdLoudness.Of(rolling, view), fightVolume, ear, seconds);
        fire.Follow(CrowdLoudness.Of(burning, view), fightVolume, ear, seconds);
    }

    private static CrowdLoop Make(Mixer mixer, Func<string, SoundClip[]> clips, string slot, float level, float full, float drift) =>
        new(mixer, clips(slot)[0], level, full, drift);
}
