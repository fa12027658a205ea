using Domain.Combat.Identity;
using Domain.Economy.Rewards;
using SharedKernel.Identifiers;

namespace Application.Match.Kills;

/// <summary>Pays for every kill once, to the village whose warriors made it.</summary>
public sealed class KillAttributionService(IKillOwnershipDirectory ownership)
{
    private readonly IKillOwnershipDirectory ownership = Arguments.Required(ownership);
    private readonly HashSet<DeathId> deaths = [];
    private readonly HashSet<AttackVictimKey> victims = [];

    /// <summary>A death whose killer or whose payee isn't known yet may be brought again.</summary>
    public KillAttributionResult Attribute(CombatDeathFact fact)
    {
        if (fact.DeathId.IsEmpty) throw new ArgumentException("An initialized death fact is required.", nameof(fact));

        AttackVictimKey? victim = fact.AttackId is { } attack ? new(attack, fact.VictimId) : null;
        if (deaths.Contains(fact.DeathId) || (victim is { } known && victims.Contains(known)))
            return new(KillAttributionCode.Duplicate);
        if (fact.AttackerId is null || fact.AttackerTeam is null) return new(KillAttributionCode.MissingAttacker);
        if (!ownership.TryResolve(fact, out var destination) || destination.Wallet is not { } wallet)
            return new(KillAttributionCode.OwnerUnavailable);

        var amount = KillRewardPolicy.Calculate(fact.AuthoredReward, destination.Multiplier);
        deaths.Add(fact.DeathId);
        if (victim is { } paid) victims.Add(paid);
        if (amount == 0) return new(KillAttributionCode.NoReward);
        wallet.Credit(amount);
        return new(KillAttributionCode.Credited, amount);
    }

    private readonly record struct AttackVictimKey(AttackId AttackId, RuntimeEntityId VictimId);
}
