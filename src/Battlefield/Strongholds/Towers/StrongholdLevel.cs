using Battlefield.Forces;
using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <summary>
/// The level of a tower or camp, and what follows from it: its health, its ranges, and the garrison that raises it to the next level.
/// </summary>
[OnlyOne]
public sealed class StrongholdLevel : Component
{
    private static readonly TowerProgressionCatalog Standard = new();

    private float healthMultiplier = 1;

    /// <summary>Raised when a level has been applied, even if it is the same as before.</summary>
    public event Action? LevelChanged;

    public TowerProgressionCatalog Catalog { get; private set; } = Standard;

    public int CurrentLevel { get; private set; }

    public int MaximumLevel => Catalog.Levels.Count - 1;

    public TowerLevelDefinition CurrentLevelData => Catalog.Levels[CurrentLevel];

    public bool IsMaxLevel => CurrentLevel == MaximumLevel;

    public bool IsRuin => CurrentLevel == TowerLevel.Minimum;

    public float MaxHealth => CurrentLevelData.MaximumHealth * healthMultiplier;

    /// <summary>Replaces the levels, as the rules of a mission do.</summary>
    public void ConfigureProgression(TowerProgressionCatalog progression)
    {
        ArgumentNullException.ThrowIfNull(progression);
        Catalog = progression;
        SetLevel(CurrentLevel);
        ApplyCurrentLevel();
    }

    /// <summary>Sets the level, which takes effect with <see cref="ApplyCurrentLevel"/>.</summary>
    public void SetLevel(int level) => CurrentLevel = Math.Clamp(level, 0, MaximumLevel);

    /// <summary>Raises the level by one. Returns false at the highest.</summary>
    public bool Upgrade()
    {
        if (IsMaxLevel) return false;
        CurrentLevel++;
        return true;
    }

    /// <summary>Applies the level: makes room for its garrison, and restores full health. Warriors inside stay.</summary>
    public void ApplyCurrentLevel()
    {
        var (garrison, health) = (Get<Garrison>(), Get<HealthComponent>());
        if (garrison != null) garrison.SetRoom(TradeCounts.From(CurrentLevelData.Requirements.Required));
        if (health != null)
        {
            health.SetMaxHealth(MaxHealth, preserveHealthRatio: false);
            health.ResetToFull();
        }
        LevelChanged?.Invoke();
    }

    public void ApplyHealthMultiplier(float multiplier) => healthMultiplier = multiplier;

    /// <summary>Applies a new health multiplier. The share of health that is left stays the same.</summary>
    public void RefreshMaxHealth()
    {
        var health = Get<HealthComponent>();
        if (health != null) health.SetMaxHealth(MaxHealth, preserveHealthRatio: true);
    }
}
