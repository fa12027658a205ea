using Battlefield.View;

namespace Battlefield.Hearing;

/// <summary>Lets the player feel what happens: the view trembles, once for many, and more for what matters more.</summary>
[OnlyOne]
[Order(-50)]
public sealed class GameFeelManager : Component
{
    private const float Light = .12f, Medium = .2f, Heavy = .38f, BossShakeMultiplier = 2.5f;

    /// <summary>Shakes of one group keep their distance; the fall of walls waits for nothing.</summary>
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

    private readonly float[] last = [.. Enumerable.Repeat(-999f, Enum.GetValues<Group>().Length)];

    private enum Group
    {
        Death, Spawn, Wave, Tower, Village,
    }

    /// <summary>What trembles; scenes set it.</summary>
    public CameraMove View { get; set; } = null!;

    protected override void OnEnable() => GameplayFeedbackEvents.Raised += Feel;

    protected override void OnDisable() => GameplayFeedbackEvents.Raised -= Feel;

    private void Feel(GameplayFeedbackEvent told)
    {
        // Only a boss's coming is worth it.
        if (told.Type == GameplayFeedbackEventType.EnemySpawned && !told.IsBoss || !Shakes.TryGetValue(told.Type, out var shake)) return;
        ref var before = ref last[(int)shake.Group];
        if (Clock.RealNow < before + shake.Cooldown || View == null) return;
        before = Clock.RealNow;
        View.Shake(shake.Intensity * (told.IsBoss ? BossShakeMultiplier : 1), shake.Duration);
    }
}
