using Application.Commands;
using Application.Transactions;
using Domain.Combat.Artillery;
using Domain.Combat.ModifierRegions;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Abilities;

/// <summary>Prepares what each ability does to the world, for when its command succeeds.</summary>
public sealed class AbilityExecutionPortAdapter(
    ArtilleryStrikeSpawner spawner, IStagedCommandTransaction transaction, IModifierRegionExecutionPort? regions)
    : IAbilityExecutionPort
{
    private const double ThicketSeconds = 40;
    private const double ThicketHalfHeight = 4;

    /// <summary>Factor on the speed of the enemies in a thicket.</summary>
    private const float ThicketSpeedMultiplier = 0.5f;

    private readonly ArtilleryStrikeSpawner spawner = Arguments.Required(spawner);
    private readonly IStagedCommandTransaction transaction = Arguments.Required(transaction);

    public CommandResult Stage(PlayerId actor, AbilityDefinition ability, GroundTargetPoint sampledTarget)
    {
        if (actor.IsEmpty || ability is null || !sampledTarget.IsFinite)
            return CommandResult.Failure(CommandResultCode.Invalid, "Ability execution values are invalid.");

        if (ability.EffectId == AbilityCatalog.Artillery.EffectId)
        {
            transaction.Stage(() => spawner.Schedule(
                actor, ability.EffectId, sampledTarget, ability.TargetingRadius,
                ArtilleryBarrageSchedule.Create(projectileCount: 6, barrageDurationSeconds: 5, cleanupDelaySeconds: 2)));
            return CommandResult.Success();
        }
        if (ability.EffectId == AbilityCatalog.Thicket.EffectId && regions is not null)
        {
            var thicket = new ModifierRegionDefinition(
                ability.TargetingRadius, ThicketHalfHeight, RegionTargetRelation.Hostile,
                [new RegionStatModifier(RegionStat.MovementSpeed, ThicketSpeedMultiplier)]);
            transaction.Stage(() => regions.Execute(new(actor, sampledTarget, thicket, ThicketSeconds)));
            return CommandResult.Success();
        }
        return CommandResult.Failure(CommandResultCode.Unavailable, "Ability effect is unavailable.");
    }
}
