namespace Battlefield.Forces;

/// <content>The warriors that a village recruits, their prices, and where they start.</content>
public sealed partial class Village
{
    private const float SamePlaceDistance = .01f;

    private WarriorDestination? activeSpawnDestination;
    private Vector3? replicatedSpawnPosition;

    /// <summary>Warriors that the village can recruit. Templates set them.</summary>
    public IReadOnlyList<WarriorData> WarriorTypes { get; set; } = [];

    /// <summary>Metres above their starting place at which recruits appear, at most <see cref="SpawnRadius"/> away from it.</summary>
    public float SpawnHeight { get; set; } = .1f;

    public float SpawnRadius { get; set; } = 2;

    /// <summary>Place to which warriors return while there is no rally point.</summary>
    public WarriorDestination? RecallDestination { get; set; }

    /// <summary>Object that marks where recruits start, at an offset from there.</summary>
    public Transform? WarriorSpawnPointMarker
    {
        get;
        set
        {
            field = value;
            MoveMarker();
        }
    }

    public Vector3 WarriorSpawnPointMarkerOffset { get; set; }

    public Vector3 ActiveWarriorSpawnPosition =>
        replicatedSpawnPosition ?? (activeSpawnDestination != null ? activeSpawnDestination.Position : Transform.Position);

    public int GetTotalWarriorCost(WarriorType type, int amount) =>
        Find(type) is { } data
            ? Add<WarriorPrices>().GetTotalScaledPriceForMultipleWarriors(type, data.ResourceCost, amount)
            : 0;

    /// <summary>Returns the prices of 0, 1, 2 … warriors together, up to the given number.</summary>
    public int[] GetWarriorBatchCosts(WarriorType type, int maximumAmount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maximumAmount);
        return Find(type) is { } data
            ? Add<WarriorPrices>().GetBatchPrices(type, data.ResourceCost, maximumAmount)
            : new int[maximumAmount + 1];
    }

    /// <summary>Recruits warriors, who set out at once. If the gold isn't enough for all of them, none is recruited.</summary>
    public bool SpawnWarriors(WarriorType type, WarriorDestination? targetDestination, int amount)
    {
        if (IsDefeated) return false;
        if (targetDestination == null)
        {
            Log.Warning($"No warrior destination found for {type}", this);
            return false;
        }
        if (amount < 1 || IsWarriorSpawnPoint(targetDestination) || Find(type) is not { } data) return false;
        var purse = Purse;
        if (purse == null || !purse.TrySpend(GetTotalWarriorCost(type, amount))) return false;
        for (var i = 0; i < amount; i++)
        {
            var position = ActiveWarriorSpawnPosition + Chance.InSphere() * SpawnRadius + Vector3.UnitY * SpawnHeight;
            var made = SimulationSpawnComponent.Ensure(Owner).Spawn(
                data.Template, position, Quaternion.Identity, Transform, recruit => Enlist(recruit, type, targetDestination));
            GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.WarriorSpawned, made.Transform);
        }
        return true;
    }

    /// <summary>Sends all warriors who aren't fighting to the rally point, or home.</summary>
    public void RecallIdleWarriors()
    {
        var destination = activeSpawnDestination != null ? activeSpawnDestination : RecallDestination;
        if (destination == null) Log.Warning("Recall destination not initialized!", this);
        foreach (var warrior in ownedWarriors)
            if (warrior != null && warrior.Team == Team && warrior.IsIdle()) warrior.SetTarget(destination);
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.HornPlayed, Transform);
    }

    /// <summary>Sends all warriors who are on their way to this place to the rally point instead, or home.</summary>
    public void TurnBackFrom(WarriorDestination? place)
    {
        foreach (var warrior in ownedWarriors)
            if (warrior != null && warrior.IsAlive && warrior.Destination == place)
                warrior.SetTarget(activeSpawnDestination != null ? activeSpawnDestination : RecallDestination);
    }

    /// <summary>Lets recruits start at a destination, or at home if it is null.</summary>
    public void SetWarriorSpawnPoint(WarriorDestination? destination)
    {
        (replicatedSpawnPosition, activeSpawnDestination) = (null, destination);
        MoveMarker();
    }

    /// <summary>
    /// Lets recruits start at a destination that the player chose. Returns false if this village's recruits can't start there.
    /// </summary>
    public bool TrySelectWarriorSpawnPoint(WarriorDestination? destination)
    {
        if (destination == null) return false;
        var origin = destination.Get<DeploymentOriginComponent>();
        if (origin == null || !origin.TryResolve(SceneId, out var place)) return false;
        var rally = place != null ? place.Get<WarriorDestination>() : null;
        if (place != null && rally == null) return false;
        SetWarriorSpawnPoint(rally);
        return true;
    }

    public bool IsWarriorSpawnPoint(WarriorDestination? destination)
    {
        var place = FindRecruitOrigin(destination);
        if (replicatedSpawnPosition is not { } position) return place == activeSpawnDestination;
        return Vector3.Distance(position, place != null ? place.Position : Transform.Position) < SamePlaceDistance;
    }

    public void ApplyReplicatedWarriorSpawnPosition(Vector3 position)
    {
        replicatedSpawnPosition = position;
        MoveMarker();
    }

    private WarriorData? Find(WarriorType type)
    {
        foreach (var data in WarriorTypes)
            if (data.Type == type) return data;
        Log.Error($"No warrior data found for type {type}", this);
        return null;
    }

    private void Enlist(SceneObject recruit, WarriorType type, WarriorDestination destination)
    {
        var warrior = recruit.Get<Warrior>();
        if (warrior == null) throw new InvalidOperationException($"Warrior prefab for type {type} is missing a Warrior component");
        warrior.SetWarriorType(type);
        warrior.SetOwnerVillage(this);
        warrior.SetTeam(Team);
        warrior.SetTarget(destination);
    }

    /// <summary>Returns the place where recruits would start, or null if that is the village itself.</summary>
    private WarriorDestination? FindRecruitOrigin(WarriorDestination? destination)
    {
        if (destination == null || destination == RecallDestination || destination.Owner == Owner) return null;
        var origin = destination.Get<DeploymentOriginComponent>();
        if (origin == null || !origin.TryResolve(SceneId, out var place)) return destination;
        return place != null ? place.Get<WarriorDestination>() : null;
    }

    private void MoveMarker()
    {
        if (WarriorSpawnPointMarker != null)
            WarriorSpawnPointMarker.Position = ActiveWarriorSpawnPosition + WarriorSpawnPointMarkerOffset;
    }
}
