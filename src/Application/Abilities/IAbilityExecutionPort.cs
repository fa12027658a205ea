using Application.Commands;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Abilities;

public interface IAbilityExecutionPort
{
    /// <summary>Prepares what the ability does to the world, for when the present command succeeds.</summary>
    CommandResult Stage(PlayerId actor, AbilityDefinition ability, GroundTargetPoint sampledTarget);
}
