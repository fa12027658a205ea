using Domain.Combat.Identity;
using Domain.Combat.Targeting;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Tests.Combat;

public class TargetSelectionTests
{
    private static readonly RuntimeEntityId Attacker = new(1);
    private static readonly GroundTargetPoint Origin = new(3, 4, 5);

    [Fact]
    public void The_nearest_foe_comes_first_and_the_smaller_number_breaks_a_tie()
    {
        CombatTargetSnapshot?[] candidates = [Foe(9, 3), Foe(4, -5), null, Foe(3, 5), Foe(5, 5.001), Foe(2, 0, 0, 4)];

        Assert.Equal([9ul, 2ul, 3ul, 4ul], Ordered(5, candidates));
        Assert.Equal([9ul, 2ul, 3ul, 4ul], Ordered(5, [.. candidates.Reverse()]));
        Assert.Equal(9ul, Nearest(5, candidates));
        Assert.Equal(3ul, Nearest(5, [Foe(4, 5), Foe(3, -5)]));
        Assert.Equal(3ul, Nearest(5, new Queue<CombatTargetSnapshot?>([Foe(3, -5), Foe(4, 5)])));
    }

    [Fact]
    public void Only_living_foes_that_can_be_hurt_are_chosen()
    {
        CombatTargetSnapshot?[] candidates =
        [
            Foe(1, 0),
            new(new(2), TeamId.Team1, default, true, true, []),
            new(new(3), TeamId.Neutral, default, true, true, []),
            new(new(4), TeamId.Enemy, default, false, true, []),
            new(new(5), TeamId.Enemy, default, true, false, []),
        ];

        Assert.Empty(Ordered(100, candidates));
        Assert.Equal(0ul, Nearest(100, candidates));
        Assert.Equal(6ul, Nearest(0, [.. candidates, Foe(7, 0.001), Foe(6, 0)]));
    }

    [Fact]
    public void A_target_search_needs_an_attacker_an_origin_and_a_range()
    {
        Refused("attackerId", () => TargetSelectionPolicy.SelectNearest(default, default, default, -1, null!));
        Refused("attackerTeam", () => TargetSelectionPolicy.OrderEligible(Attacker, default, default, -1, null!));
        Refused("origin", () => TargetSelectionPolicy.OrderEligible(Attacker, TeamId.Team1, new(double.NaN, 0, 0), -1, null!));
        Refused("maximumRange", () => TargetSelectionPolicy.OrderEligible(Attacker, TeamId.Team1, default, -1, null!));
        Refused("candidates", () => TargetSelectionPolicy.SelectNearest(Attacker, TeamId.Team1, default, 1, null!));
        Refused("aimPosition", () => Foe(2, double.NaN));

        static void Refused(string parameter, Func<object> act) =>
            Assert.Equal(parameter, Assert.ThrowsAny<ArgumentException>(act).ParamName);
    }

    [Fact]
    public void Combat_traits_are_sorted_and_without_duplicates()
    {
        var traits = new CombatTraitSet([CombatTraitId.Unit, CombatTraitId.Boss, CombatTraitId.Unit]);

        Assert.Equal([CombatTraitId.Boss, CombatTraitId.Unit], traits);
        Assert.True(traits.Contains(CombatTraitId.Unit));
        Assert.False(traits.Contains(CombatTraitId.Structure));
        Assert.Same(traits, new CombatTargetSnapshot(Attacker, TeamId.Enemy, default, true, true, traits).Traits);
    }

    /// <param name="x">Place relative to the attacker.</param>
    private static CombatTargetSnapshot Foe(ulong id, double x, double y = 0, double z = 0) =>
        new(new(id), TeamId.Enemy, new(Origin.X + x, Origin.Y + y, Origin.Z + z), true, true, CombatTraitSet.Empty);

    private static IEnumerable<ulong> Ordered(double range, IEnumerable<CombatTargetSnapshot?> candidates) =>
        TargetSelectionPolicy.OrderEligible(Attacker, TeamId.Team1, Origin, range, candidates).Select(id => id.Value);

    private static ulong Nearest(double range, IEnumerable<CombatTargetSnapshot?> candidates) =>
        TargetSelectionPolicy.SelectNearest(Attacker, TeamId.Team1, Origin, range, candidates).Value;
}
