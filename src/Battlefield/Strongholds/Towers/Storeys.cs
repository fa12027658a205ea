using Battlefield.Forces;
using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <summary>
/// How high a tower or a captured camp stands, and what that means: its health, its ranges, and the people whom it takes in,
/// who raise it to the next level.
/// </summary>
[OnlyOne]
public sealed class Storeys : Component
{
    private static readonly TowerProgressionCatalog Standard = new();

    private float healthMultiplier = 1;

    /// <summary>A level has been applied; it need not be another one.</summary>
    public event Action? LevelChanged;

    public TowerProgressionCatalog Catalog { get; private set; } = Standard;

    public int CurrentLevel { get; private set; }

    public int MaximumLevel => Catalog.Levels.Count - 1;

    public TowerLevelDefinition CurrentLevelData => Catalog.Levels[CurrentLevel];

    public bool IsMaxLevel => CurrentLevel == MaximumLevel;

    public bool IsRuin => CurrentLevel == TowerLevel.Minimum;

    public float MaxHealth => CurrentLevelData.MaximumHealth * healthMultiplier;

    /// <summary>Replaces the levels, as a mission's rules do.</summary>
    public void ConfigureProgression(TowerProgressionCatalog progression)
    {
        ArgumentNullException.ThrowIfNull(progression);
        Catalog = progression;
        SetLevel(CurrentLevel);
        ApplyCurrentLevel();
    }

    /// <summary>Chooses a level; <see cref="ApplyCurrentLevel"/> makes it count.</summary>
    public void SetLevel(int level) => CurrentLevel = Math.Clamp(level, 0, MaximumLevel);

    /// <summary>Goes one level up; false at the top.</summary>
    public bool Upgrade()
    {
        if (IsMaxLevel) return false;
        CurrentLevel++;
        return true;
    }

    /// <summary>Makes room for the level's people and stands there unhurt. Those who have come stay.</summary>
    public void ApplyCurrentLevel()
    {
        var (garrison, health) = (Get<Garrison>(), Get<HealthComponent>());
        if (garrison != null) garrison.MakeRoom(People.Counted(CurrentLevelData.Requirements.Required));
        if (health != null)
        {
            health.SetMaxHealth(MaxHealth, preserveHealthRatio: false);
            health.ResetToFull();
        }
        LevelChanged?.Invoke();
    }

    public void ApplyHealthMultiplier(float multiplier) => healthMultiplier = multiplier;

    /// <summary>Takes over a new health multiplier. What was wounded stays as badly wounded.</summary>
    public void RefreshMaxHealth()
    {
        var health = Get<HealthComponent>();
        if (health != null) health.SetMaxHealth(MaxHealth, preserveHealthRatio: true);
    }
}
