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
    private const float Light = .12f, Medium = .2f, Heavy = .38f, BossShakeMultiplier = 2.5f;

    private const float Flash = .18f, Arrives = 1.18f, Falls = 1.08f, VibrationCooldown = .2f;

    private static readonly Colour BossFlash = new(1, .25f, .05f);

    /// <summary>The camera's shake for each event. Shakes of one group keep a minimum interval, except when a stronghold falls.</summary>
    private static readonly Dictionary<GameplayFeedbackEventType, (float Intensity, float Duration, float Cooldown, Group Group)> Shakes = new()
    {
        [GameplayFeedbackEventType.EnemyDied] = (.04f, Light, .08f, Group.Death),
        [GameplayFeedbackEventType.WarriorDied] = (.06f, Light, .08f, Group.Death),
        [GameplayFeedbackEventType.EnemySpawned] = (.04f, Light, .25f, Group.Spawn),
        [GameplayFeedbackEventType.WaveSpawned] = (.12f, Light, .75f, Group.Wave),
        [GameplayFeedbackEventType.TowerDamaged] = (.12f, Medium, .2f, Group.Tower),
        [GameplayFeedbackEventType.TowerDestroyed] = (.28f, Heavy, 0, Group.Wave),
        [GameplayFeedbackEventType.VillageDamaged] = (.2f, Medium, .4f, Group.Village),
        [GameplayFeedbackEventType.VillageDestroyed] = (.4f, Heavy, 0, Group.Wave),
    };

    private static readonly Dictionary<GameplayFeedbackEventType, FeedbackPulse> Sensations = new()
    {
        [GameplayFeedbackEventType.EnemyDied] = new(new(1, .85f, .15f), Flash, Falls),
        [GameplayFeedbackEventType.WarriorDied] = new(new(1, .9f, .2f), Flash, Falls),
        [GameplayFeedbackEventType.EnemySpawned] = new(BossFlash, Flash, Arrives),
        [GameplayFeedbackEventType.WarriorSpawned] = new(new(.35f, 1, .25f), Flash, Arrives),
        [GameplayFeedbackEventType.TowerDamaged] = new(new(1, .5f, .5f), .1f),
    };

    private readonly double[] last = [.. Enumerable.Repeat(-999.0, Enum.GetValues<Group>().Length)];

    private enum Group
    {
        Death, Spawn, Wave, Tower, Village, Buzz,
    }

    /// <summary>The camera that shakes. Scenes set it.</summary>
    public CameraMove View { get; set; } = null!;

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += Feel;

    protected override void OnDisable() => GameplayFeedbackEvents.Raised -= Feel;

    private void Feel(GameplayFeedbackEvent told)
    {
        // Of all foes that arrive, only a boss is worth it.
        if (told.Type == GameplayFeedbackEventType.EnemySpawned && !told.IsBoss) return;
        if (!told.IsForOthers(this)) ShakeCamera(told);
        if (told.Target != null && Sensations.TryGetValue(told.Type, out var felt))
            told.Target.Get<IFeedbackTarget>()?.Feel(told.IsBoss ? felt with { Flash = BossFlash } : felt);
    }

    private void ShakeCamera(GameplayFeedbackEvent told)
    {
        if (View != null && Shakes.TryGetValue(told.Type, out var shake) && IsDue(shake.Group, shake.Cooldown))
            View.Shake(shake.Intensity * (told.IsBoss ? BossShakeMultiplier : 1), shake.Duration);
        if (told.Type == GameplayFeedbackEventType.TowerDamaged && IsDue(Group.Buzz, VibrationCooldown)) Platform.Current.Vibrate();
    }

    private bool IsDue(Group group, float cooldown)
    {
        ref var before = ref last[(int)group];
        if (Clock.RealNow < before + cooldown) return false;
        before = Clock.RealNow;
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
