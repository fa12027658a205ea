using Application.Commands;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Abilities;

/// <summary>Uses an ability at the point that the player aimed at.</summary>
public sealed record ActivateAbilityCommand(CatalogId AbilityId, GroundTargetPoint Target)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;
