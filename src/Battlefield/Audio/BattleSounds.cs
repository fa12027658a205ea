using System.Runtime.InteropServices;
using Battlefield.Forces;
using Battlefield.Sky;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Sounds;
using Content.Strongholds.Siege;
using Engine.Audio;

namespace Battlefield.Audio;

/// <summary>All sounds of a battle, and the player's switch for them.</summary>
[OnlyOne]
[Order(1001)]   // after the listener has moved, since crowds are heard around it
public sealed class BattleSounds : Component
{
    internal const float AmbienceVolume = .15f;

    private const string MutedKey = "sound.muted";

    /// <summary>Metres per second above which a fighter or a cart is heard moving.</summary>
    private const float MarchingSpeed = .5f;

    /// <summary>Share of its health below which a tower is heard burning.</summary>
    private const float BurningHealthShare = .5f;

    private static Task<ClipSet>? clipsTask;

    private readonly List<Vector3> fighting = [], marching = [], rolling = [], burning = [];
    private readonly List<(double Due, GameplayFeedbackEvent Told)> pendingBlows = [];
    private ClipSet? clips;
    private FieldSounds? sounds;
    private CrowdSounds? crowds;
    private DayNightAmbience? surroundings;

    /// <summary>Raised for every single sound that begins.</summary>
    public event Action<SoundClip>? Began;

    /// <summary>The instance in the current scene.</summary>
    public static BattleSounds? Instance { get; private set; }

    /// <summary>Whether the player wants to hear sounds. The choice holds for all battles.</summary>
    public bool FxEnabled { get; private set; } = !IsMuted;

    /// <summary>The camera over the battle, from which sounds are heard. Scenes set it.</summary>
    public CameraMove View { get; set; } = null!;

    /// <summary>Whether the player has switched the sound off.</summary>
    internal static bool IsMuted => Preferences.GetInt(MutedKey) != 0;

    /// <summary>All sound clips; null until they have been made.</summary>
    internal static ClipSet? Clips => clipsTask is { IsCompletedSuccessfully: true } ? clipsTask.Result : null;

    /// <summary>
    /// Makes all clips on other threads, once for all battles, as soon as the first picture is on the screen. Until they are ready, a battle is
    /// silent.
    /// </summary>
    public static Task Prepare() => clipsTask ??= Make();

    public void ToggleFx() => SetFxEnabled(!FxEnabled);

    public void SetFxEnabled(bool enabled)
    {
        FxEnabled = enabled;
        Preferences.SetInt(MutedKey, enabled ? 0 : 1);
        Preferences.Save();
        if (enabled) return;
        sounds?.Stop();
        crowds?.Stop();
    }

    /// <summary>Plays a sound that no event of the battle causes, such as those of orders, panels and loot.</summary>
    public void Play(string slot, Vector3? position = null)
    {
        if (FxEnabled) sounds?.Play(slot, position);
    }

    /// <summary>Raises the event of an impact, with the sound of the material that was struck.</summary>
    public void Strike(string slot, Vector3 position)
    {
        if (clips is not null) GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.ProjectileImpact, null, position, audioClips: clips[slot]);
    }

    private static async Task<ClipSet> Make()
    {
        ClipSet? made = null;
        await Game.WhenShown(() => made = ClipBuilder.Build([.. FieldKit.Sounds.Select(static sound => sound.Recipe)])).ConfigureAwait(false);
        return made!;
    }

    protected override void OnCreate()
    {
        Instance = this;
        _ = Prepare();
    }

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += OnFeedback;

    protected override void OnLateUpdate()
    {
        if (sounds is null && Clips is { } newClips) CreateSounds(newClips);
        if (sounds is null || crowds is null) return;
        var view = new ListenerView(View.Camera.Transform.Position, View.ViewFocusPosition);
        PlayLandedBlows();
        if (surroundings!.Follow(SceneTimeOfDay.DarknessOf(this), FxEnabled ? AmbienceVolume : 0) is { } change) Play(change);
        sounds.EndFrame(view, Clock.RealDelta);
        Gather();
        crowds.Follow(
            CollectionsMarshal.AsSpan(fighting), CollectionsMarshal.AsSpan(marching), CollectionsMarshal.AsSpan(rolling),
            CollectionsMarshal.AsSpan(burning), view, sounds.FightVolume, Clock.RealDelta);
    }

    protected override void OnDisable() => GameplayFeedbackEvents.Raised -= OnFeedback;

    protected override void OnDestroy()
    {
        surroundings?.Stop();
        crowds?.Stop();
        if (Instance == this) Instance = null;
    }

    private void CreateSounds(ClipSet newClips)
    {
        clips = newClips;
        var mixer = AudioListener.Mixer;
        sounds = new(mixer, slot => newClips[slot])
        {
            Started = clip =>
            {
                Began?.Invoke(clip);
                // Every sound plays at its full volume.
                return 1;
            },
        };
        (crowds, surroundings) = (new(mixer, slot => newClips[slot]), new(mixer, newClips));
    }

    private void OnFeedback(GameplayFeedbackEvent feedback)
    {
        if (!FxEnabled || sounds is null) return;
        // Horns and the calls of a raid are equally loud at any distance, so the player would take a rival's for his own.
        if (feedback.Type is GameplayFeedbackEventType.WaveSpawned or GameplayFeedbackEventType.HornPlayed && feedback.IsForOthers(this)) return;
        try
        {
            // The event of a blow comes when the arm is lifted, but the sound must come when the blow lands.
            if (feedback.Type == GameplayFeedbackEventType.SwordAttack
                && feedback.Target.OrNull()?.Get<Fighter>() is { SecondsUntilBlow: > 0 } striker)
                pendingBlows.Add((SceneSimulation.Time(this) + striker.SecondsUntilBlow, feedback));
            else sounds.Request(feedback, feedback.Target.OrNull()?.Get<IShotSoundSource>()?.Shots);
        }
        catch (Exception error)
        {
            // A sound that fails must not keep a blow from landing.
            Log.Exception(error, this);
        }
    }

    /// <summary>Plays the sounds of the blows that land now.</summary>
    private void PlayLandedBlows()
    {
        for (var i = pendingBlows.Count - 1; i >= 0; i--)
        {
            if (pendingBlows[i].Due > SceneSimulation.Time(this)) continue;
            if (FxEnabled) sounds!.Request(pendingBlows[i].Told);
            pendingBlows.RemoveAt(i);
        }
    }

    /// <summary>Collects the positions of everything that fights, marches, rolls or burns; nothing while the battle stands still.</summary>
    private void Gather()
    {
        fighting.Clear();
        marching.Clear();
        rolling.Clear();
        burning.Clear();
        if (!FxEnabled || SceneSimulation.DeltaTime(this) == 0) return;
        foreach (var fighter in Find.All<Fighter>())
            if (fighter.IsAttacking) fighting.Add(fighter.Transform.Position);
            else if (fighter.Speed > MarchingSpeed) marching.Add(fighter.Transform.Position);
        foreach (var cart in Find.All<CannonCart>())
            if (cart.Speed > MarchingSpeed) rolling.Add(cart.Transform.Position);
        foreach (var tower in Find.All<Tower>())
            if (!tower.IsRuin && tower.Health < BurningHealthShare * tower.MaxHealth) burning.Add(tower.Transform.Position);
    }
}
