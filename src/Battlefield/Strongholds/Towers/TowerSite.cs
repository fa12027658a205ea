using Battlefield.Forces;
using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <summary>
/// A site where a tower can be raised. The markers that its author sees are replaced by the real ruin when the battle begins, or as
/// soon as the ruin is asked for.
/// </summary>
[OnlyOne]
public sealed class TowerSite : Component
{
    private TowerProgressionCatalog? progression;
    private SceneObject? towerInstance;

    /// <summary>Template for the building here, which has a <see cref="Strongholds.Tower"/>.</summary>
    public Template? TowerTemplate { get; set; }

    public int InitialLevel { get; set; }

    /// <summary>Where warriors go who are sent here; if it isn't set, to the site itself.</summary>
    public Transform? AuthoredEntrancePoint { get; set; }

    public Transform EntrancePoint => AuthoredEntrancePoint != null ? AuthoredEntrancePoint : Transform;

    public Village? InitialOwnerVillage { get; private set; }

    /// <summary>The tower, or null if it hasn't been created yet.</summary>
    public Tower? CurrentTower { get; private set; }

    public Tower? Tower
    {
        get
        {
            EnsureTowerInstance();
            return CurrentTower;
        }
    }

    /// <summary>Gives the tower other levels than the usual ones.</summary>
    public void ConfigureProgression(TowerProgressionCatalog levels)
    {
        progression = levels;
        if (CurrentTower != null) CurrentTower.Level.ConfigureProgression(levels);
    }

    public void SetInitialOwnerVillage(Village? village)
    {
        InitialOwnerVillage = village;
        if (CurrentTower != null) CurrentTower.SetOwnerVillage(village);
    }

    public SceneObject EnsureTowerInstance()
    {
        if (towerInstance != null) return towerInstance;
        foreach (var marker in Owner.GetAllInChildren<MeshRenderer>()) marker.Enabled = false;
        return SimulationSpawnComponent.Ensure(Owner).Spawn(
            TowerTemplate ?? throw new InvalidOperationException($"The site \"{Name}\" has no tower to build."), Transform, SetUp);
    }

    protected override void OnStart() => EnsureTowerInstance();

    private void SetUp(SceneObject made)
    {
        towerInstance = made;
        CurrentTower = made.Get<Tower>();
        if (CurrentTower == null) return;
        CurrentTower.SetEntrancePoint(EntrancePoint);
        var levels = CurrentTower.Level;
        if (progression is not null) levels.ConfigureProgression(progression);
        levels.SetLevel(InitialLevel);
        levels.ApplyCurrentLevel();
        if (InitialOwnerVillage != null) CurrentTower.SetOwnerVillage(InitialOwnerVillage);
    }
}
