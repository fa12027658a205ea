using Application.Abilities;
using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Queries;
using Application.Scopes;
using SharedKernel.Identifiers;

namespace Application.Match.Worker;

/// <summary>
/// All that players at other machines may ask of one match that is simulated here. Whoever hands their orders in knows who gave them.
/// </summary>
public sealed class PvPWorkerCommandScope : IDisposable
{
    private const string GoneAnswer = "PvP worker command scope is disposed.";

    private readonly ScopeLifetime lifetime = new();

    /// <param name="tellCooldowns">Hears a player's cooldowns as soon as he has used an ability.</param>
    /// <param name="report">Hears when that telling fails: the order has been carried out all the same.</param>
    public PvPWorkerCommandScope(
        AuthoritativeMatchDependencies match, Action<PlayerId, IReadOnlyList<AbilityCooldownReadModel>> tellCooldowns, Action<Exception> report)
    {
        ArgumentNullException.ThrowIfNull(match);
        AbilityRuntimeComposition abilities = new(
            match.Clock, match.PlayableSurface, match.AbilityActorAuthorization, match.Random, match.UnitOfWork,
            match.ArtilleryExecution, null, match.RegionExecution);
        var commands = StandardPipeline.Create(
                MatchCommandPolicies.Create(), match.UnitOfWork,
                new MatchSimulationAdmissionMiddleware(MatchAuthorityMode.Host, match.CommandAdmission))
            .Register(new SelectDeploymentDestinationHandler(match.Deployment))
            .Register(new SpawnWarriorsHandler(match.ForceSpawn))
            .Register(new RecallWarriorsHandler(match.ForceSpawn))
            .Register(new ActivateBuffHandler(match.BuffActivation))
            .Register(new RequestRewardOfferHandler(match.Rewards))
            .Register(new SelectRewardHandler(match.Rewards))
            .Register(abilities.ActivationHandler)
            .Build(match.ContextFactory);
        AuthenticatedDispatcher = new CooldownTeller(
            new ScopedCommandDispatcher(commands.Dispatcher, lifetime, GoneAnswer), abilities.CooldownsHandler, tellCooldowns, report);
        Queries = new ScopedQueryBus(
            new QueryBusBuilder().Register(abilities.CooldownsHandler).Build(), lifetime, nameof(PvPWorkerCommandScope));
    }

    public ICommandDispatcher AuthenticatedDispatcher { get; }

    public IQueryBus Queries { get; }

    public CancellationToken LifetimeToken => lifetime.Token;

    public void Dispose() => lifetime.Dispose();

    private sealed class CooldownTeller(
        ICommandDispatcher inner, GetAbilityCooldownsHandler cooldowns,
        Action<PlayerId, IReadOnlyList<AbilityCooldownReadModel>> tell, Action<Exception> report)
        : ICommandDispatcher
    {
        public async ValueTask<CommandResult> DispatchAsync(ICommand command, CommandContext context, CancellationToken cancellationToken)
        {
            var result = await inner.DispatchAsync(command, context, cancellationToken);
            if (result.IsSuccess && command is ActivateAbilityCommand) Tell(context.ActorId!.Value);
            return result;
        }

        private void Tell(PlayerId actor)
        {
            try
            {
                tell(actor, cooldowns.Handle(new(actor)));
            }
            catch (Exception error)
            {
                report(error);
            }
        }
    }
}
