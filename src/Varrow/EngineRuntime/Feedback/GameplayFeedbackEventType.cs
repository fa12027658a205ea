namespace Varrow.EngineRuntime;

/// <summary>The kind of an event that players should see, hear or feel.</summary>
public enum GameplayFeedbackEventType
{
    EnemySpawned = 0,
    EnemyDied = 1,
    WarriorSpawned = 2,
    WarriorDied = 3,
    WaveSpawned = 4,
    TowerDamaged = 5,
    TowerDestroyed = 6,
    VillageDamaged = 7,
    VillageDestroyed = 8,
    SwordAttack = 9,
    ArcherAttack = 10,
    HornPlayed = 11,
    ProjectileImpact = 12,
}
