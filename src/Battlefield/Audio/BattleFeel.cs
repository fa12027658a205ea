using Battlefield.View;

namespace Battlefield.Audio;

/// <summary>
/// Lets the player feel what happens: the camera shakes, bodies flash and swell, and the player's device vibrates when his walls are
/// hit.
/// </summary>
[OnlyOne]
[Order(-50)]
public sealed class BattleFeel : Component
{
    /// <summary>Seconds that the camera shakes, and how much stronger it shakes for a boss.</summary>
    private const float LightSeconds = .12f, MediumSeconds = .2f, HeavySeconds = .38f, BossShakeMultiplier = 2.5f;

    /// <summary>
    /// Seconds that a body flashes, factors by which it swells when it arrives and when it dies, and least seconds between two vibrations.
    /// </summary>
    private const float FlashSeconds = .18f, ArrivalSwell = 1.18f, DeathSwell = 1.08f, VibrationCooldown = .2f;

    private static readonly Colour BossFlash = new(1, .25f, .05f);

    /// <summary>The camera's shake for each event. Shakes of one group keep a minimum interval, except when a stronghold falls.</summary>
    private static readonly Dictionary<GameplayFeedbackEventType, (float Intensity, float Duration, float Cooldown, Group Group)> Shakes = new()
    {
        [GameplayFeedbackEventType.EnemyDied] = (.04f, LightSeconds, .08f, Group.Death),
        [GameplayFeedbackEventType.WarriorDied] = (.06f, LightSeconds, .08f, Group.Death),
        [GameplayFeedbackEventType.EnemySpawned] = (.04f, LightSeconds, .25f, Group.Spawn),
        [GameplayFeedbackEventType.WaveSpawned] = (.12f, LightSeconds, .75f, Group.Wave),
        [GameplayFeedbackEventType.TowerDamaged] = (.12f, MediumSeconds, .2f, Group.Tower),
        [GameplayFeedbackEventType.TowerDestroyed] = (.28f, HeavySeconds, 0, Group.Wave),
        [GameplayFeedbackEventType.VillageDamaged] = (.2f, MediumSeconds, .4f, Group.Village),
        [GameplayFeedbackEventType.VillageDestroyed] = (.4f, HeavySeconds, 0, Group.Wave),
    };

    private static readonly Dictionary<GameplayFeedbackEventType, FeedbackPulse> Sensations = new()
    {
        [GameplayFeedbackEventType.EnemyDied] = new(new(1, .85f, .15f), FlashSeconds, DeathSwell),
        [GameplayFeedbackEventType.WarriorDied] = new(new(1, .9f, .2f), FlashSeconds, DeathSwell),
        [GameplayFeedbackEventType.EnemySpawned] = new(BossFlash, FlashSeconds, ArrivalSwell),
        [GameplayFeedbackEventType.WarriorSpawned] = new(new(.35f, 1, .25f), FlashSeconds, ArrivalSwell),
        [GameplayFeedbackEventType.TowerDamaged] = new(new(1, .5f, .5f), .1f),
    };

    private readonly double[] lastTimes = [.. Enumerable.Repeat(-999.0, Enum.GetValues<Group>().Length)];

    private enum Group
    {
        Death, Spawn, Wave, Tower, Village, Buzz,
    }

    /// <summary>The camera that shakes. Scenes set it.</summary>
    public CameraMove View { get; set; } = null!;

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += Feel;

    protected override void OnDisable() => GameplayFeedbackEvents.Raised -= Feel;

    private void Feel(GameplayFeedbackEvent feedback)
    {
        // Of all foes that arrive, only a boss is worth it.
        if (feedback.Type == GameplayFeedbackEventType.EnemySpawned && !feedback.IsBoss) return;
        if (!feedback.IsForOthers(this)) ShakeCamera(feedback);
        if (feedback.Target != null && Sensations.TryGetValue(feedback.Type, out var felt))
            feedback.Target.Get<IFeedbackTarget>()?.Feel(feedback.IsBoss ? felt with { Flash = BossFlash } : felt);
    }

    private void ShakeCamera(GameplayFeedbackEvent feedback)
    {
        if (View != null && Shakes.TryGetValue(feedback.Type, out var shake) && IsDue(shake.Group, shake.Cooldown))
            View.Shake(shake.Intensity * (feedback.IsBoss ? BossShakeMultiplier : 1), shake.Duration);
        if (feedback.Type == GameplayFeedbackEventType.TowerDamaged && IsDue(Group.Buzz, VibrationCooldown)) Platform.Current.Vibrate();
    }

    private bool IsDue(Group group, float cooldown)
    {
        ref var lastTime = ref lastTimes[(int)group];
        if (Clock.RealNow < lastTime + cooldown) return false;
        lastTime = Clock.RealNow;
        return true;
    }
}

/// <summary>A short effect on a body or a building.</summary>
/// <param name="Flash">Colour in which all of it shines.</param>
/// <param name="Swells">Factor by which a body grows for a moment; walls keep their size.</param>
public readonly record struct FeedbackPulse(Colour Flash, float Seconds, float Swells = 1)
{
    /// <summary>Seconds in which a body grows and shrinks again.</summary>
    public const float Pulse = .16f;
}

/// <summary>A body or a building that shows what happens to it.</summary>
public interface IFeedbackTarget
{
    void Feel(in FeedbackPulse what);
}
