using Application.Commands;
using Application.Transactions;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Abilities;

/// <summary>Uses an ability at the point that the player aimed at.</summary>
public sealed record ActivateAbilityCommand(CatalogId AbilityId, GroundTargetPoint Target)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

/// <summary>Uses an ability on the ground nearest to the point aimed at. Effect and cooldown begin together or not at all.</summary>
public sealed class ActivateAbilityCommandHandler(
    IEnumerable<AbilityDefinition> definitions,
    AbilityCooldownState cooldowns,
    IClock clock,
    IAbilityActorAuthorizationPort actorAuthorization,
    IPlayableSurfaceQuery surface,
    IAbilityExecutionPort execution,
    IStagedCommandTransaction transaction)
    : ICommandHandler<ActivateAbilityCommand>
{
    /// <summary>Most metres between the point aimed at and the ground.</summary>
    public const double MaximumSampleDistance = 40;

    private readonly IReadOnlyDictionary<CatalogId, AbilityDefinition> definitions = AbilityDefinition.ById(definitions);
    private readonly AbilityCooldownState cooldowns = Arguments.Required(cooldowns);
    private readonly IClock clock = Arguments.Required(clock);
    private readonly IAbilityActorAuthorizationPort actorAuthorization = Arguments.Required(actorAuthorization);
    private readonly IPlayableSurfaceQuery surface = Arguments.Required(surface);
    private readonly IAbilityExecutionPort execution = Arguments.Required(execution);
    private readonly IStagedCommandTransaction transaction = Arguments.Required(transaction);

    public CommandResult Handle(ActivateAbilityCommand command, CommandContext context)
    {
        if (command is null) return Refuse(CommandResultCode.Invalid, "Ability command is required.");
        if (!CommandContext.IsPresent(context.ActorId))
            return Refuse(CommandResultCode.Forbidden, "An assigned match player is required.");

        var actor = context.ActorId.Value;
        var authorization = actorAuthorization.Authorize(actor);
        if (!authorization.IsSuccess) return authorization;
        if (!definitions.TryGetValue(command.AbilityId, out var ability))
            return Refuse(CommandResultCode.NotFound, "Ability is not configured.");
        if (!command.Target.IsFinite) return Refuse(CommandResultCode.Invalid, "Ground target is not finite.");
        if (!surface.TrySample(command.Target, MaximumSampleDistance, out var ground) || !ground.IsFinite)
            return Refuse(CommandResultCode.Invalid, "Ground target is outside the playable surface.");

        var now = clock.NowSeconds;
        if (!cooldowns.IsReady(actor, ability.Id, now)) return Refuse(CommandResultCode.Conflict, "Ability is cooling down.");

        var staged = execution.Stage(actor, ability, ground);
        if (staged.IsSuccess) cooldowns.StageActivation(actor, ability.Id, now, transaction);
        return staged.IsSuccess ? CommandResult.Success() : staged;
    }

    private static CommandResult Refuse(CommandResultCode code, string message) => CommandResult.Failure(code, message);
}

public interface IAbilityActorAuthorizationPort
{
    /// <summary>Whether this player may use abilities in the match.</summary>
    CommandResult Authorize(PlayerId actor);
}

public interface IAbilityExecutionPort
{
    /// <summary>Prepares what the ability does to the world. It happens only if the present command succeeds.</summary>
    CommandResult Stage(PlayerId actor, AbilityDefinition ability, GroundTargetPoint sampledTarget);
}
