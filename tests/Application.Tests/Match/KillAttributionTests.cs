using Application.Match.Kills;
using Domain.Combat.Identity;
using Domain.Economy.Wallet;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Application.Tests.Match;

public class KillAttributionTests : IKillOwnershipDirectory
{
    private readonly Wallet wallet = new(0);
    private bool hasOwner = true;

    [Fact]
    public void A_death_is_paid_for_once_and_so_is_a_victim_of_one_attack()
    {
        var kills = new KillAttributionService(this);
        Assert.Equal(new(KillAttributionCode.Credited, 4), kills.Attribute(Death("d1", "a1", victim: 7, reward: 2.9)));
        Assert.Equal(new(KillAttributionCode.Duplicate), kills.Attribute(Death("d1", "a2", victim: 8)));
        Assert.Equal(new(KillAttributionCode.Duplicate), kills.Attribute(Death("d2", "a1", victim: 7)));
        Assert.Equal(KillAttributionCode.Credited, kills.Attribute(Death("d3", null, victim: 7, reward: 1)).Code);
        Assert.Equal(5, wallet.Balance);
    }

    [Fact]
    public void A_kill_without_an_owner_to_pay_can_be_reported_again()
    {
        var kills = new KillAttributionService(this);
        var death = Death("d1", "a1", victim: 7, reward: 2);
        hasOwner = false;
        Assert.Equal(new(KillAttributionCode.OwnerUnavailable), kills.Attribute(death));
        Assert.Equal(new(KillAttributionCode.MissingAttacker), kills.Attribute(Death("d1", "a1", victim: 7, attacker: null)));
        hasOwner = true;
        Assert.Equal(new(KillAttributionCode.Credited, 3), kills.Attribute(death));
        Assert.Equal(new(KillAttributionCode.NoReward), kills.Attribute(Death("d2", null, victim: 8)));
        Assert.Equal(new(KillAttributionCode.Duplicate), kills.Attribute(Death("d2", null, victim: 8)));
        Assert.Throws<ArgumentException>("fact", () => kills.Attribute(default));
    }

    public bool TryResolve(CombatDeathFact fact, out KillRewardDestination destination)
    {
        destination = hasOwner ? new(wallet, 1.5) : default;
        return hasOwner;
    }

    internal static CombatDeathFact Death(
        string id, string? attack, ulong victim, double reward = 0, ulong? attacker = 3, params CombatTraitId[] traits) =>
        new(
            new(id), attack is null ? null : new AttackId(attack), attacker is { } who ? new RuntimeEntityId(who) : null,
            new(victim), TeamId.Team1, TeamId.Enemy, traits, CatalogId.Parse("reward.kill"), reward, CombatDeathSource.Attack);
}
