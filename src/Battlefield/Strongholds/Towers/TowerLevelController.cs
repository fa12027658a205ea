using Battlefield.Forces;
using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <summary>
/// How high a tower or a captured camp stands, and what that means: its health, its ranges, and the people whom it takes in,
/// who raise it to the next level.
/// </summary>
[OnlyOne]
public sealed class TowerLevelController : Component
{
    private static readonly TowerProgressionCatalog Standard = new();

    private TowerLevelData[] levelData = Read(Standard);
    private float healthMultiplier = 1;

    /// <summary>A level has been applied; it need not be another one.</summary>
    public event Action? LevelChanged;

    /// <summary>The level that it stands at, or starts with.</summary>
    public int CurrentLevel { get; private set; }

    public TowerProgressionCatalog Catalog { get; private set; } = Standard;

    public int MaximumLevel => levelData.Length - 1;

    public TowerLevelData CurrentLevelData => levelData[CurrentLevel];

    public TowerLevelData? NextLevelData => IsMaxLevel ? null : levelData[CurrentLevel + 1];

    public TowerLevelDefinition Definition => Catalog.Levels[CurrentLevel];

    public TowerState CurrentState => CurrentLevelData.State;

    public TowerState MaxState => levelData[^1].State;

    public bool IsMaxLevel => CurrentLevel == MaximumLevel;

    public bool IsRuin => CurrentState == TowerState.Ruins;

    public float MaxHealth => CurrentLevelData.MaxHealth * healthMultiplier;

    /// <summary>Replaces the levels, as a mission's rules do.</summary>
    public void ConfigureProgression(TowerProgressionCatalog progression)
    {
        ArgumentNullException.ThrowIfNull(progression);
        (Catalog, levelData) = (progression, Read(progression));
        SetLevel(CurrentLevel);
        ApplyCurrentLevel();
    }

    /// <summary>Chooses a level; <see cref="ApplyCurrentLevel"/> makes it count.</summary>
    public void SetLevel(int level) => CurrentLevel = Math.Clamp(level, 0, MaximumLevel);

    public void Reset() => SetLevel(0);

    /// <summary>Goes one level up; false at the top.</summary>
    public bool Upgrade()
    {
        if (IsMaxLevel) return false;
        CurrentLevel++;
        return true;
    }

    public bool CanUpgrade(int builders, int swordsmen, int archers) =>
        !IsMaxLevel && builders >= CurrentLevelData.MaxBuilders && swordsmen >= CurrentLevelData.MaxSwordsmen
        && archers >= CurrentLevelData.MaxArchers;

    /// <summary>Makes room for the level's people and stands there unhurt. Those who have come stay.</summary>
    public void ApplyCurrentLevel()
    {
        var (occupancy, health) = (Get<WarriorOccupancy>(), Get<HealthComponent>());
        if (occupancy != null) occupancy.SetLimits(CurrentLevelData);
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

    private static TowerLevelData[] Read(TowerProgressionCatalog catalog) =>
        [.. catalog.Levels.Select(static level => new TowerLevelData(level))];
}
