using Battlefield.Forces;
using Domain.Combat.Health;
using SharedKernel.Teams;

namespace Battlefield.Strongholds;

/// <summary>How a camp stands at its host.</summary>
public readonly record struct EnemyCampProjection(
    Village? OwnerVillage, Village? AggroVillage, TeamId Team, bool Captured, bool Alarmed, HealthSnapshot Health,
    People Inside, int Level);
