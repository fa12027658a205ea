using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Tests.Combat;

public class CombatIdentityTests
{
    private static readonly DeathId Death = new("death.1");
    private static readonly RuntimeEntityId Victim = new(7);
    private static readonly CatalogId Reward = CatalogId.Parse("reward.thrall");

    [Fact]
    public void Combat_references_print_the_id_of_their_entity()
    {
        var scene = CombatEntityReference.FromScene(SceneEntityId.Parse("42"));
        var runtime = CombatEntityReference.FromRuntime(new(42));

        Assert.Equal(["scene:42", "runtime:42", ""], new[] { scene, runtime, default }.Select(reference => reference.ToString()));
        Assert.NotEqual(scene, runtime);
        Assert.Equal(runtime, CombatEntityReference.FromRuntime(new(42)));
        Assert.Throws<ArgumentException>("id", () => CombatEntityReference.FromScene(default));
        Assert.Throws<ArgumentException>("id", () => CombatEntityReference.FromRuntime(default));
    }

    [Fact]
    public void A_descriptor_keeps_its_own_traits()
    {
        var traits = new List<CombatTraitId> { CombatTraitId.Boss };
        var descriptor = new CombatDeathDescriptor(Death, Victim, TeamId.Enemy, traits, Reward, 0);

        traits.Clear();

        Assert.Equal([CombatTraitId.Boss], descriptor.VictimTraits);
        Assert.Empty(new CombatDeathDescriptor(Death, Victim, TeamId.Enemy, null, Reward, 0).VictimTraits);
    }

    [Fact]
    public void A_death_is_recorded_whole_or_not_at_all()
    {
        Refused("authoredRewardId", () => new CombatDeathDescriptor(Death, Victim, TeamId.Enemy, [], default, 0));
        Refused("authoredReward", () => new CombatDeathDescriptor(Death, Victim, TeamId.Enemy, [], Reward, -1));
        Refused("deathId", () => Fact(death: default(DeathId)));
        Refused("attackId", () => Fact(attack: default(AttackId)));
        Refused("attackerId", () => Fact(attacker: default(RuntimeEntityId)));
        Refused("attackerTeam", () => Fact(attackerTeam: default(TeamId)));
        Refused("authoredReward", () => Fact(reward: double.NaN));
        Assert.Null(Fact(Death).AttackId);

        static void Refused(string parameter, Func<object> make) =>
            Assert.Equal(parameter, Assert.ThrowsAny<ArgumentException>(make).ParamName);

        static CombatDeathFact Fact(
            DeathId? death = null, AttackId? attack = null, RuntimeEntityId? attacker = null,
            TeamId? attackerTeam = null, double reward = 1) =>
            new(
                death ?? Death, attack, attacker, Victim, attackerTeam,
                TeamId.Enemy, [], Reward, reward, CombatDeathSource.Attack);
    }
}
