using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Domain.Strongholds.Camps;

/// <summary>How an enemy camp stands after a change.</summary>
public readonly record struct EnemyCampStateChanged(
    bool IsCaptured, bool IsAlarmed, SceneEntityId OwnerVillageId, SceneEntityId AggroVillageId, TeamId Team);
