using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Strongholds.Ownership;

/// <summary>A stronghold changed hands. An owner is empty where there was or is none.</summary>
public readonly record struct StrongholdOwnershipChanged(
    SceneEntityId PreviousOwner, SceneEntityId CurrentOwner, TeamId PreviousTeam, TeamId CurrentTeam);
