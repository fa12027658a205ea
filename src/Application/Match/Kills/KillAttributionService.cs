using Domain.Combat.Identity;
using Domain.Economy.Rewards;
using Domain.Economy.Wallet;
using SharedKernel.Identifiers;

namespace Application.Match.Kills;

/// <summary>Pays for every kill once, to the village whose warriors made it.</summary>
public sealed class KillAttributionService(IKillOwnershipDirectory ownership)
{
    private readonly IKillOwnershipDirectory ownership = Arguments.Required(ownership);
    private readonly HashSet<DeathId> deaths = [];
    private readonly HashSet<AttackVictimKey> victims = [];

    /// <summary>Pays for a death. One whose killer or payee isn't known yet can be reported again.</summary>
    public KillAttributionResult Attribute(CombatDeathFact fact)
    {
        if (fact.DeathId.IsEmpty) throw new ArgumentException("An initialized death fact is required.", nameof(fact));

        AttackVictimKey? attackVictim = fact.AttackId is { } attack ? new(attack, fact.VictimId) : null;
        if (deaths.Contains(fact.DeathId) || (attackVictim is { } repeatedVictim && victims.Contains(repeatedVictim)))
            return new(KillAttributionCode.Duplicate);
        if (fact.AttackerId is null || fact.AttackerTeam is null) return new(KillAttributionCode.MissingAttacker);
        if (!ownership.TryResolve(fact, out var destination) || destination.Wallet is not { } wallet)
            return new(KillAttributionCode.OwnerUnavailable);

        var amount = KillRewardPolicy.Calculate(fact.AuthoredReward, destination.Multiplier);
        deaths.Add(fact.DeathId);
        if (attackVictim is { } paidVictim) victims.Add(paidVictim);
        if (amount == 0) return new(KillAttributionCode.NoReward);
        wallet.Credit(amount);
        return new(KillAttributionCode.Credited, amount);
    }

    private readonly record struct AttackVictimKey(AttackId AttackId, RuntimeEntityId VictimId);
}

public readonly record struct KillAttributionResult(KillAttributionCode Code, long Amount = 0);

public enum KillAttributionCode
{
    Credited = 0,
    MissingAttacker = 1,
    OwnerUnavailable = 2,

    /// <summary>This death, or this victim of the same attack, was already paid for.</summary>
    Duplicate = 3,
    NoReward = 4,
}

/// <summary>The wallet that is paid for a kill, and the factor on the reward.</summary>
public readonly record struct KillRewardDestination
{
    public KillRewardDestination(Wallet wallet, double multiplier)
    {
        Wallet = Arguments.Required(wallet);
        if (!double.IsFinite(multiplier) || multiplier < 0) throw new ArgumentOutOfRangeException(nameof(multiplier));
        Multiplier = multiplier;
    }

    /// <summary>Null only in a default value.</summary>
    public Wallet? Wallet { get; }

    public double Multiplier { get; }

    public bool IsInitialized => Wallet is not null;
}

public interface IKillOwnershipDirectory
{
    /// <summary>Finds the wallet to be paid for this death. Returns false while there is none.</summary>
    bool TryResolve(CombatDeathFact fact, out KillRewardDestination destination);
}
