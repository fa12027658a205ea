using Battlefield.Forces;

namespace Battlefield.Economy.Loot;

/// <summary>A reward that lies on the battlefield until a player opens it. One that leaves no choice is handed out after a while.</summary>
[OnlyOne]
public sealed class LootDrop : Component
{
    /// <summary>Metres across the ring of light around a drop, in which a tap opens it.</summary>
    public const float Ring = 4.6f;

    /// <summary>Seconds that a drop waits for the player, and seconds between the tries to hand it out from then on.</summary>
    private const float AutoAwardSeconds = 60, TryInterval = 1;

    private LootRewardType rewardType;
    private string[] networkOptionTexts = [];
    private double nextAward;

    /// <summary>Kind of the reward. A choice of buffs that has an amount pays meta points instead.</summary>
    public LootRewardType RewardType
    {
        get => rewardType == LootRewardType.RandomBuffChoice && RewardAmount >= 1 ? LootRewardType.MetaPoints : rewardType;
        set => rewardType = value;
    }

    public int RewardAmount { get; set; }

    public bool HasPointsReward => RewardType == LootRewardType.MetaPoints;

    public bool IsCollected { get; private set; }

    /// <summary>Id of the host's offer that this drop stands for; 0 for loot of a match on this machine.</summary>
    public ulong NetworkOfferId { get; private set; }

    public bool IsNetworkOffer => NetworkOfferId != 0;

    public IReadOnlyList<string> NetworkOptionTexts => networkOptionTexts;

    public void BindNetworkOffer(ulong offerId, LootRewardType type, int amount, IEnumerable<string>? optionTexts)
    {
        ArgumentOutOfRangeException.ThrowIfZero(offerId);
        (NetworkOfferId, rewardType, RewardAmount, networkOptionTexts) = (offerId, type, amount, [.. optionTexts ?? []]);
    }

    /// <summary>Called when the player has tapped the drop.</summary>
    public void Open()
    {
        if (!IsCollected) LootOpener.Of(this).OrNull()?.ShowRewardDialog(this);
    }

    /// <summary>Called when the reward has been handed out.</summary>
    public void Collect()
    {
        if (IsCollected) return;
        IsCollected = true;
        Owner.Destroy();
    }

    protected override void OnCreate() => EntitySelectionTarget.Ensure(Owner).EnsureSelectionHitTarget(default, Ring / 2, Ring);

    protected override void OnStart() => nextAward = SceneSimulation.Time(this) + AutoAwardSeconds;

    protected override void OnUpdate()
    {
        if (IsCollected || SceneSimulation.IsPaused(this) || SceneSimulation.Time(this) < nextAward) return;
        nextAward = SceneSimulation.Time(this) + TryInterval;
        LootOpener.Of(this).OrNull()?.TryAutoClaim(this);
    }

    protected override void OnDestroy() => LootOpener.Of(this).OrNull()?.ForgetLoot(this);
}

public enum LootRewardType
{
    RandomBuffChoice = 0,
    MetaPoints = 1,
    Money = 2,
}

/// <summary>
/// A choice of rewards to show to the player. The interface calls <see cref="Select"/> with the option that he chose, or never.
/// </summary>
public sealed class LootOffer(IReadOnlyList<string> texts, Action<int> select)
{
    /// <summary>Text on the card of each option.</summary>
    public IReadOnlyList<string> Texts { get; } = texts;

    public void Select(int option) => select(option);
}
