namespace Battlefield.Forces;

/// <content>Whom the village recruits, what that costs, and where they start.</content>
public sealed partial class Village
{
    private const float SamePlace = .01f;

    private WarriorDestination? activeSpawnDestination;
    private Vector3? replicatedSpawnPosition;

    /// <summary>Whom it can recruit; templates set it.</summary>
    public IReadOnlyList<WarriorData> WarriorTypes { get; set; } = [];

    /// <summary>How far above their starting place and how far around it recruits appear.</summary>
    public float SpawnHeight { get; set; } = .1f;

    public float SpawnRadius { get; set; } = 2;

    /// <summary>Where warriors come home to while there is no rally point.</summary>
    public WarriorDestination? RecallDestination { get; set; }

    /// <summary>Shows where recruits start, so far from there.</summary>
    public Transform? WarriorSpawnPointMarker { get; set; }

    public Vector3 WarriorSpawnPointMarkerOffset { get; set; }

    public Vector3 ActiveWarriorSpawnPosition =>
        replicatedSpawnPosition ?? (activeSpawnDestination != null ? activeSpawnDestination.Position : Transform.Position);

    public int GetTotalWarriorCost(WarriorType type, int amount) =>
        Find(type) is { } data
            ? Add<WarriorPrices>().GetTotalScaledPriceForMultipleWarriors(type, data.ResourceCost, amount)
            : 0;

    /// <summary>How many more its purse would pay.</summary>
    public int CountAffordable(WarriorType type) =>
        Purse.OrNull() is { } purse && Find(type) is { } data
            ? Add<WarriorPrices>().CountAffordable(type, data.ResourceCost, purse.CurrentResources)
            : 0;

    /// <summary>What none, one, two … cost together.</summary>
    public int[] GetWarriorBatchCosts(WarriorType type, int maximumAmount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maximumAmount);
        return Find(type) is { } data
            ? Add<WarriorPrices>().GetBatchPrices(type, data.ResourceCost, maximumAmount)
            : new int[maximumAmount + 1];
    }

    /// <summary>Recruits so many, who set out at once. All are paid for before the first comes, or nobody comes.</summary>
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

    /// <summary>Sends all who aren't fighting to the rally point, or home.</summary>
    public void RecallIdleWarriors()
    {
        var destination = activeSpawnDestination != null ? activeSpawnDestination : RecallDestination;
        if (destination == null) Log.Warning("Recall destination not initialized!", this);
        foreach (var warrior in ownedWarriors)
            if (warrior != null && warrior.Team == Team && warrior.IsIdle()) warrior.SetTarget(destination);
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.HornPlayed, Transform);
    }

    /// <summary>The same for all who were sent to a place that is no goal any more.</summary>
    public void TurnBackFrom(WarriorDestination? place)
    {
        foreach (var warrior in ownedWarriors)
            if (warrior != null && warrior.IsAlive && warrior.Destination == place)
                warrior.SetTarget(activeSpawnDestination != null ? activeSpawnDestination : RecallDestination);
    }

    /// <summary>Lets recruits start at a destination; without one, at home.</summary>
    public void SetWarriorSpawnPoint(WarriorDestination? destination)
    {
        (replicatedSpawnPosition, activeSpawnDestination) = (null, destination);
        MoveMarker();
    }

    /// <summary>The same where the player chose it; false when this village has no right to start there.</summary>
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
        var place = WhereRecruitsWouldStart(destination);
        if (replicatedSpawnPosition is not { } position) return place == activeSpawnDestination;
        return Vector3.Distance(position, place != null ? place.Position : Transform.Position) < SamePlace;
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

    /// <summary>Nothing for all that means the village itself.</summary>
    private WarriorDestination? WhereRecruitsWouldStart(WarriorDestination? destination)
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
