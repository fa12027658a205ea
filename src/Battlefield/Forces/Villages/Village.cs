using Battlefield.Economy;
using Domain.Economy.Upgrades;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>The home of one side: it recruits warriors, pays for them and calls them back.</summary>
[OnlyOne]
public sealed partial class Village : Component, IMetaStatSource
{
    private readonly List<Warrior> ownedWarriors = [];
    private HealthComponent? health;
    private SceneEntityId sceneId;
    private WoundWatch wounds;
    private Strengths? missionStats, metaProgression;

    /// <summary>The side that the village joins if it has none yet.</summary>
    public CombatTeam InitialTeam { get; set; } = CombatTeam.Team1;

    public TeamMembership TeamMembership => TeamMembership.Ensure(Owner, InitialTeam);

    public CombatTeam Team => TeamMembership.Value;

    public TeamId TeamId => TeamMembership.Team;

    /// <summary>Id of the village in commands and messages.</summary>
    public SceneEntityId SceneId => sceneId.IsEmpty ? sceneId = SceneIdentity.Of("village", this) : sceneId;

    public bool IsDefeated => health != null && health.IsDead;

    public VillagePurse? Purse => Get<VillagePurse>();

    public VillageBuffs? VillageBuffs => Get<VillageBuffs>();

    public Earnings? EconomyCoordinator => Get<Earnings>();

    /// <summary>The village's warriors, in the order in which they joined.</summary>
    public IReadOnlyList<Warrior> OwnedWarriors => ownedWarriors;

    public void SetTeam(CombatTeam team) => TeamMembership.SetTeam(team);

    public void RegisterWarrior(Warrior? warrior)
    {
        if (warrior != null && !ownedWarriors.Contains(warrior)) ownedWarriors.Add(warrior);
    }

    public void UnregisterWarrior(Warrior? warrior)
    {
        // Destroyed warriors must leave the list as well, although they equal null.
        ownedWarriors.Remove(warrior!);
    }

    /// <summary>Returns how many of the village's warriors are on their way to a destination.</summary>
    public TradeCounts GetAssignedWarriors(WarriorDestination? destination)
    {
        Span<int> counts = stackalloc int[Trades.All.Count];
        if (destination == null) return default;
        foreach (var warrior in ownedWarriors)
            if (warrior != null && warrior.IsActiveAndEnabled && warrior.IsAlive && warrior.Destination == destination)
                counts[(int)warrior.WarriorType]++;
        return TradeCounts.From(counts);
    }

    /// <summary>Lets a mission's fixed strengths count in place of the player's lasting upgrades.</summary>
    public void ConfigureMetaStatSource(Strengths? source) => missionStats = source;

    /// <summary>Keeps the player's upgrades as they are for the rest of this battle.</summary>
    public void SetMetaProgressionSnapshot(Strengths snapshot) => metaProgression = snapshot;

    public float GetMetaStatMultiplier(Strength strength) =>
        (missionStats ?? metaProgression)?[strength] ?? PlayerRecord.Instance.GetMetaStatMultiplier(strength);

    protected override void OnCreate()
    {
        _ = TeamMembership;
        health = Add<HealthComponent>();
        health.OnHealthChanged += RaiseDamage;
        health.OnDeath += RaiseDestruction;
        Add<WarriorPrices>();
        Add<DeploymentOriginComponent>().ConfigureHome(SceneId);
        Add<ObjectiveImpactReceiverComponent>();
        MoveMarker();
    }

    protected override void OnStart() => wounds = new(health!);

    protected override void OnDestroy()
    {
        if (health == null) return;
        health.OnHealthChanged -= RaiseDamage;
        health.OnDeath -= RaiseDestruction;
    }

    private void RaiseDamage(float current)
    {
        var loss = wounds.Look(health!);
        if (loss > 0)
            GameplayFeedbackEvents.Raise(
                GameplayFeedbackEventType.VillageDamaged, Transform, amount: loss, normalizedValue: health!.NormalizedHealth);
    }

    private void RaiseDestruction()
    {
        Log.Info("Village has been destroyed!", this);
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.VillageDestroyed, Transform);
    }
}
