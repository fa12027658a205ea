using Domain.Strongholds.Contributions;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>The trade that a unit counts as in the garrison that it joins.</summary>
[OnlyOne]
[Requires(typeof(TeamMembership))]
public sealed class UnitContributionComponent : Component
{
    private TeamMembership? membership;

    public UnitRoleId Role { get; private set; } = UnitRoleId.Builder;

    public TeamMembership Membership =>
        membership != null ? membership : membership = TeamMembership.Ensure(Owner, CombatTeam.Team1);

    public TeamId Team => Membership.Team;

    public void Configure(UnitRoleId value) =>
        Role = !value.IsEmpty ? value : throw new ArgumentException("A unit contribution role cannot be empty.", nameof(value));
}
