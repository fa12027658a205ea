using System.Runtime.InteropServices;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Lights;
using Content.Sounds;
using Content.Strongholds.Siege;
using Engine.Audio;

namespace Battlefield.Hearing;

/// <summary>All that is heard of a battle, and the player's switch for it.</summary>
[OnlyOne]
[Order(1000)]
public sealed class BattleSounds : Component
{
    internal const float AmbienceVolume = .15f;

    private const string MutedKey = "sound.muted";
    private const float Marches = .5f, Burns = .5f;

    private static Task<ClipSet>? making;

    private readonly List<Vector3> fighting = [], marching = [], rolling = [], burning = [];
    private readonly List<(double Due, GameplayFeedbackEvent Told)> swung = [];
    private ClipSet? clips;
    private FieldSounds? sounds;
    private CrowdSounds? crowds;
    private Surroundings? surroundings;

    /// <summary>Told of every single sound that begins.</summary>
    public event Action<SoundClip>? Began;

    /// <summary>The sounds of the present scene.</summary>
    public static BattleSounds? Instance { get; private set; }

    /// <summary>As the player left it, in whatever battle that was.</summary>
    public bool FxEnabled { get; private set; } = !IsMuted;

    /// <summary>The eye over the battle, where the ear is; scenes set it.</summary>
    public CameraMove View { get; set; } = null!;

    /// <summary>Whether the player has switched the sound off.</summary>
    internal static bool IsMuted => Preferences.GetInt(MutedKey) != 0;

    /// <summary>All clips, once they have been made.</summary>
    internal static ClipSet? Made => making is { IsCompletedSuccessfully: true } ? making.Result : null;

    /// <summary>Begins to make all clips on other threads, once for all battles. Until they are there a battle plays in silence.</summary>
    public static Task Prepare() => making ??= Task.Run(static () => Workshop.Build([.. FieldKit.Sounds.Select(static sound => sound.Recipe)]));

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

    /// <summary>Plays what no event of the battle tells: orders, panels, loot.</summary>
    public void Play(string slot, Vector3? position = null)
    {
        if (FxEnabled) sounds?.Play(slot, position);
    }

    /// <summary>Tells of something that struck, with the sound of what it struck.</summary>
    public void Strike(string slot, Vector3 position)
    {
        if (clips is not null) GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.ProjectileImpact, null, position, audioClips: clips[slot]);
    }

    protected override void OnCreate() => (Instance, _) = (this, Prepare());

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += Hear;

    protected override void OnLateUpdate()
    {
        if (sounds is null && Made is { } made) Begin(made);
        if (sounds is null || crowds is null) return;
        var from = new View(View.Camera.Transform.Position, View.ViewFocusPosition);
        Land();
        if (surroundings!.Follow(LocalLightField.Night, FxEnabled ? AmbienceVolume : 0) is { } turned) Play(turned);
        sounds.EndFrame(from, Clock.RealDelta);
        Gather();
        crowds.Follow(
            CollectionsMarshal.AsSpan(fighting), CollectionsMarshal.AsSpan(marching), CollectionsMarshal.AsSpan(rolling),
            CollectionsMarshal.AsSpan(burning), from, sounds.Room, Clock.RealDelta);
    }

    protected override void OnDisable() => GameplayFeedbackEvents.Raised -= Hear;

    protected override void OnDestroy()
    {
        surroundings?.Stop();
        crowds?.Stop();
        if (Instance == this) Instance = null;
    }

    private void Begin(ClipSet made)
    {
        clips = made;
        var mixer = AudioListener.Mixer;
        sounds = new(mixer, slot => made[slot])
        {
            Started = clip =>
            {
                Began?.Invoke(clip);
                return 1;
            },
        };
        (crowds, surroundings) = (new(mixer, slot => made[slot]), new(mixer, made));
    }

    private void Hear(GameplayFeedbackEvent told)
    {
        if (!FxEnabled || sounds is null) return;
        // Calls are equally loud at any distance, so the player would take a rival's for his own.
        if (told.Type is GameplayFeedbackEventType.WaveSpawned or GameplayFeedbackEventType.HornPlayed && told.IsForOthers(this)) return;
        try
        {
            // Foes tell of a blow when they raise their arm; it is heard when it is seen to land.
            if (told.Type == GameplayFeedbackEventType.SwordAttack && told.Target.OrNull()?.Get<Fighter>() is { LandsIn: > 0 } striker)
                swung.Add((SceneSimulation.Time(this) + striker.LandsIn, told));
            else sounds.Hear(told, told.Target.OrNull()?.Get<IShooting>()?.Shots);
        }
        catch (Exception error)
        {
            // A sound that fails is no reason for a blow not to land.
            Log.Exception(error, this);
        }
    }

    /// <summary>Lets the blows be heard that land now.</summary>
    private void Land()
    {
        for (var i = swung.Count - 1; i >= 0; i--)
        {
            if (swung[i].Due > SceneSimulation.Time(this)) continue;
            if (FxEnabled) sounds!.Hear(swung[i].Told);
            swung.RemoveAt(i);
        }
    }

    /// <summary>Who fights, who marches and what burns; nobody while the battle stands still.</summary>
    private void Gather()
    {
        fighting.Clear();
        marching.Clear();
        rolling.Clear();
        burning.Clear();
        if (!FxEnabled || SceneSimulation.DeltaTime(this) == 0) return;
        foreach (var one in Find.All<Fighter>())
            if (one.IsAttacking) fighting.Add(one.Transform.Position);
            else if (one.Speed > Marches) marching.Add(one.Transform.Position);
        foreach (var cart in Find.All<CannonCart>())
            if (cart.Speed > Marches) rolling.Add(cart.Transform.Position);
        foreach (var tower in Find.All<Tower>())
            if (!tower.IsRuin && tower.Health < Burns * tower.MaxHealth) burning.Add(tower.Transform.Position);
    }
}
