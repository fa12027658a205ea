using Application.Match.Kills;
using Domain.Combat.Identity;
using Domain.Economy.Upgrades;
using Domain.Economy.Wallet;

namespace Battlefield.Economy;

/// <summary>A village's purse: its income, what kills pay, and what it spends.</summary>
[OnlyOne]
public sealed class VillagePurse : Component, ISimulationBehaviour, ICombatDeathFactSink
{
    private Wallet? wallet;
    private KillAttributionService? killAttribution;
    private VillageBuffs? buffSystem;
    private long lastPublishedResources = long.MinValue;
    private float? replicatedIncome;

    /// <summary>Raised once for every change by whole units, with the new balance.</summary>
    public event Action<long>? ResourcesChanged;

    /// <summary>Gold that the purse holds at the start.</summary>
    public double StartingResources { get; set; }

    public float KillRewardMultiplier { get; set; } = 1;

    public float ResourceGainPerSecond { get; set; } = 1;

    public long CurrentResources => Wallet.Balance;

    public long InitialResources { get; private set; }

    public Wallet Wallet => wallet ?? Open(StartingResources);

    public KillAttributionService KillAttribution => killAttribution ??= new(new VillageKillOwnershipDirectory(this));

    public float BaseProductionPerSecond =>
        ResourceGainPerSecond * (GetMetaStatMultiplier(Strength.Income) + 1)
        * (Buffs != null ? Buffs[Strength.Income] : 1);

    public double CurrentKillRewardMultiplier =>
        (Buffs != null ? Buffs[Strength.KillReward] : 1)
        * (double)KillRewardMultiplier * GetMetaStatMultiplier(Strength.KillReward);

    private VillageBuffs? Buffs => buffSystem != null ? buffSystem : buffSystem = Get<VillageBuffs>();

    /// <summary>Returns the gold per second from the village and its buildings.</summary>
    public bool TryGetProductionPerSecond(out float rate)
    {
        var coordinator = Get<Earnings>();
        rate = replicatedIncome ?? (!IsActiveAndEnabled ? 0
            : BaseProductionPerSecond + (coordinator != null ? coordinator.GetCurrentGoldPerSecond() : 0));
        return replicatedIncome is not null || IsActiveAndEnabled;
    }

    /// <summary>Sets the income that the host has sent.</summary>
    public void ApplyReplicatedIncome(float perSecond) => replicatedIncome = perSecond;

    public float GetMetaStatMultiplier(Strength strength) =>
        (Get<IMetaStatSource>().OrNull() ?? PlayerRecord.Instance).GetMetaStatMultiplier(strength);

    public void AddResources(float amount)
    {
        if (float.IsFinite(amount) && amount > 0) Wallet.Credit(amount);
    }

    public void SetResources(long amount)
    {
        Open(amount);
        Publish(CurrentResources);
    }

    public bool TrySpend(long cost) => Wallet.TrySpend(cost);

    /// <summary>Pays the reward for a kill, once for each death.</summary>
    public KillAttributionResult AttributeKill(CombatDeathFact fact) =>
        Enabled ? KillAttribution.Attribute(fact) : new(KillAttributionCode.OwnerUnavailable);

    void ICombatDeathFactSink.Publish(CombatDeathFact fact) => AttributeKill(fact);

    protected override void OnCreate() => InitialResources = CurrentResources;

    protected override void OnUpdate()
    {
        if (!SceneSimulation.IsPaused(this)) AddResources(BaseProductionPerSecond * SceneSimulation.DeltaTime(this));
    }

    protected override void OnDestroy()
    {
        if (wallet is not null) wallet.BalanceChanged -= Publish;
    }

    private Wallet Open(double balance)
    {
        if (wallet is not null) wallet.BalanceChanged -= Publish;
        wallet = new(Math.Max(balance, 0));
        wallet.BalanceChanged += Publish;
        return wallet;
    }

    private void Publish(long balance)
    {
        if (balance == lastPublishedResources) return;
        lastPublishedResources = balance;
        ResourcesChanged?.Invoke(balance);
    }

    /// <summary>Lets a kill pay this village only if its own side made it.</summary>
    private sealed class VillageKillOwnershipDirectory(VillagePurse owner) : IKillOwnershipDirectory
    {
        public bool TryResolve(CombatDeathFact fact, out KillRewardDestination destination)
        {
            var membership = owner.Get<TeamMembership>();
            var isOurs = owner.Get<IMetaStatSource>().OrNull() is not null && membership != null && fact.AttackerTeam == membership.Team;
            destination = isOurs ? new(owner.Wallet, owner.CurrentKillRewardMultiplier) : default;
            return isOurs;
        }
    }
}
