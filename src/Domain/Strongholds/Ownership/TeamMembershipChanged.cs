using SharedKernel.Teams;

namespace Domain.Strongholds.Ownership;

public readonly record struct TeamMembershipChanged(TeamId Previous, TeamId Current);
