using Content.Sounds;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>
/// Plays the single sounds of a battle with a limited number of voices. Events are only collected. At the end of the frame, the few
/// starts that a frame has go to calls first, then to rare and near sounds. The rest is left to the sound of the crowd, see
/// <see cref="CrowdLoop"/>.
/// </summary>
public sealed class FieldSounds
{
    /// <summary>Most sounds that start in one frame, of whatever kind.</summary>
    private const int MostPerFrame = 8;

    /// <summary>Volume of fights while a call sounds, which is 9 dB less. The sounds of the player's own actions stay as loud.</summary>
    private const float VolumeDuringCalls = 0.36f;

    /// <summary>Metres from the camera beyond which single blows grow softer and rarer, since the crowd takes their place.</summary>
    private const float CloseUp = 55;

    /// <summary>
    /// Decibels by which a blow is louder when nothing else happens, and the number of blows per second at which half of that is left.
    /// </summary>
    private const float LoneBlowLift = 8, HalfLiftBlows = 8;

    /// <summary>Decibels in relation to its kind up to which the sound of an impact counts as one of many.</summary>
    private const float SoftTrim = -10;

    // Each group of sounds has a limit of its own, so that none can take all voices.
    private readonly Limit calls = new(interval: 0, voices: 4), free = new(0, 10), engines = new(0, 6), towers = new(0.08f, 3),
        deaths = new(0.12f, 3, 0.5f), swords = new(0.05f, 4, 0.09f), arrows = new(0.05f, 3, 0.16f), impacts = new(0.04f, 4, 0.16f),
        blasts = new(0.04f, 6), works = new(0.08f, 3, 0.2f), favours = new(0.7f, 2);
    private readonly Dictionary<string, SoundSet> sets = [];
    private readonly Dictionary<SoundClip[], SoundSet> impactSets = [];
    private readonly List<SoundSet> wanted = new(32);
    // As many voices as all limits together allow, so that a call always finds a free one.
    private readonly PooledVoice[] voices = new PooledVoice[48];
    private readonly Comparison<SoundSet> byUrgency;
    private readonly MixProfile profile = new();
    private readonly Dice dice = new(11);
    private ListenerView view;
    private double now;
    private float recentBlows;

    /// <param name="clips">Returns the takes of a sound from its name.</param>
    public FieldSounds(Mixer mixer, Func<string, SoundClip[]> clips)
    {
        byUrgency = (a, b) => Urgency(b).CompareTo(Urgency(a));
        for (var i = 0; i < voices.Length; i++) voices[i] = new PooledVoice(mixer);
        foreach (var sound in FieldKit.Sounds)
        {
            var takes = clips(sound.Recipe.Slot);
            foreach (var clip in takes) profile.Add(clip, sound.Trim);
            var set = new SoundSet(sound.Kind, LimitOf(sound), takes, sound.CrowdSlot is { } many ? sets[many] : null);
            sets[sound.Recipe.Slot] = set;
            // Shells and boulders are heard however many arrows fall beside them, and even from beyond the screen.
            impactSets[takes] = new SoundSet(sound.Kind, sound.Trim > SoftTrim ? blasts : impacts, takes);
        }
    }

    /// <summary>Share of their volume at which fights are played now.</summary>
    public float FightVolume { get; private set; } = 1;

    /// <summary>Whether fights are turned down while a call sounds.</summary>
    public bool LowersFights { get; init; } = true;

    /// <summary>
    /// Called for every sound that starts. Returns the share of its volume to play, so that measurements can take the mix apart.
    /// </summary>
    public Func<SoundClip, float> Started { get; init; } = _ => 1;

    /// <param name="shots">Name of the sound that the shooter's shots have, if he has no bow.</param>
    public void Request(in GameplayFeedbackEvent feedback, string? shots = null)
    {
        var slot = feedback.Type switch
        {
            GameplayFeedbackEventType.EnemyDied => "enemyDeathSounds",
            GameplayFeedbackEventType.WarriorDied => "warriorDeathSounds",
            GameplayFeedbackEventType.WaveSpawned => feedback.IsBoss ? "bossSpawnSounds" : "waveSpawnSounds",
            GameplayFeedbackEventType.TowerDamaged => "towerDamageSounds",
            GameplayFeedbackEventType.TowerDestroyed => "towerExplosionSounds",
            GameplayFeedbackEventType.SwordAttack => "swordSounds",
            GameplayFeedbackEventType.ArcherAttack => shots ?? "archerSounds",
            GameplayFeedbackEventType.HornPlayed => "hornSounds",
            _ => null,
        };
        if (slot != null) RequestSound(sets[slot], feedback.Position);
        else if (feedback.AudioClips is SoundClip[] { Length: > 0 } clips) RequestSound(impactSets[clips], feedback.Position);
    }

    /// <summary>Plays a sound that no event of the battle causes: builders, engines, recruits, panels, night and day.</summary>
    public void Play(string slot, Vector3? position = null) => RequestSound(sets[slot], position ?? view.Focus);

    /// <summary>Stops all sounds at once.</summary>
    public void Stop()
    {
        foreach (var voice in voices) voice.Stop();
        wanted.Clear();
    }

    /// <summary>Starts the sounds that were asked for in this frame, as far as the limits allow.</summary>
    public void EndFrame(ListenerView from, float seconds)
    {
        view = from;
        UpdateFightVolume(seconds);
        wanted.Sort(byUrgency);
        var started = 0;
        foreach (var set in wanted)
            if (started < MostPerFrame && TryStart(set)) started++;
        wanted.Clear();
        now += seconds;
        recentBlows *= MathF.Exp(-seconds);
    }

    internal static bool IsCall(SoundEffectKind kind) =>
        kind is SoundEffectKind.Wave or SoundEffectKind.Boss or SoundEffectKind.Horn;

    internal static bool IsCommon(SoundEffectKind kind) =>
        kind is SoundEffectKind.Sword or SoundEffectKind.Arrow or SoundEffectKind.Death;

    private Limit LimitOf(FieldSound sound) => sound.Recipe.Slot switch
    {
        "workSounds" => works,
        "favourGained" or "favourEnds" => favours,
        "ballistaSounds" or "trebuchetSounds" or "cannonSounds" or "shellFallsSounds" => engines,
        _ => sound.Kind switch
        {
            SoundEffectKind.Death => deaths,
            SoundEffectKind.TowerDamage => towers,
            SoundEffectKind.Sword => swords,
            SoundEffectKind.Arrow => arrows,
            SoundEffectKind.Wave or SoundEffectKind.Boss or SoundEffectKind.Horn => calls,
            _ => free,
        },
    };

    /// <summary>Whether a sound occurs by the hundred. Beyond the screen's edge such sounds are left to the crowd.</summary>
    private bool IsBlow(SoundSet set) => IsCommon(set.Kind) || set.Limit == impacts || set.Limit == works;

    private float Urgency(SoundSet set) => (IsCall(set.Kind) ? 1000 : 0) + set.Rarity(now) - 0.1f * set.Nearest;

    private void RequestSound(SoundSet set, Vector3 place)
    {
        if (IsBlow(set)) recentBlows++;
        if (set.Request(now, Vector3.Distance(place, view.Focus)) || set.Limit.IsOpen) wanted.Add(set);
    }

    private bool TryStart(SoundSet set)
    {
        var isBlow = IsBlow(set);
        if (isBlow && set.Nearest > view.Reach || !set.Limit.Allows(now) || !set.HasFreshTake(now)) return false;
        foreach (var voice in voices)
        {
            if (!voice.IsFree) continue;
            var clip = set.Next(dice, now);
            var thinning = isBlow ? MathF.Max(1, view.Distance / CloseUp) : 1;
            var lift = isBlow ? MathF.Pow(10, LoneBlowLift / 20 / (1 + recentBlows / HalfLiftBlows)) : 1;
            voice.Start(set, clip, profile.Volume(clip, set.Kind, 1 / thinning, lift) * Started(clip), FightVolume);
            set.Limit.Start(now, thinning, dice);
            return true;
        }
        return false;
    }

    /// <summary>Turns fights down while a call sounds.</summary>
    private void UpdateFightVolume(float seconds)
    {
        var isCalled = false;
        foreach (var voice in voices)
        {
            voice.Settle();
            isCalled |= voice.PlaysCall;
        }
        var target = isCalled && LowersFights ? VolumeDuringCalls : 1;
        // Fights are turned down quickly, so that the call's beginning is heard, and come back slowly.
        FightVolume += (target - FightVolume) * (1 - MathF.Exp(-seconds / (target < FightVolume ? 0.08f : 0.5f)));
        foreach (var voice in voices) voice.Follow(FightVolume);
    }
}
