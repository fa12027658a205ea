using System.Diagnostics.CodeAnalysis;
using Application.Abilities;
using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Replication;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Queries;
using Application.Scopes;
using SharedKernel.Identifiers;

namespace Application.Match;

/// <summary>
/// Provides the commands and queries of one match. Where the match is simulated here, commands run through the whole pipeline. Where it
/// is simulated elsewhere, commands are sent there, and queries are answered from its replica.
/// </summary>
public sealed class MatchScope : IDisposable
{
    private const string GoneAnswer = "Match scope is disposed.";

    private readonly ScopeLifetime lifetime = new();
    private readonly IRemoteCommandGateway? ownedRemoteGateway;
    private readonly ICommandDispatcher? authenticatedDispatcher;
    private int disposed;

    public MatchScope(MatchScopeDependencies dependencies)
    {
        ArgumentNullException.ThrowIfNull(dependencies);
        (SessionId, AuthorityMode) = (dependencies.SessionId, dependencies.AuthorityMode);

        IQueryBus queries;
        if (dependencies.Replica is { } replica)
        {
            ownedRemoteGateway = replica.RemoteCommands;
            Commands = new RemoteMatchCommandBus(ownedRemoteGateway, lifetime, GoneAnswer);
            queries = ReplicaQueries(replica.Replica);
        }
        else
        {
            var match = dependencies.Authoritative!;
            var abilities = new AbilityRuntimeComposition(
                match.Clock, match.PlayableSurface, match.AbilityActorAuthorization, match.Random, match.UnitOfWork,
                match.ArtilleryExecution, () => match.ContextFactory.Create().ActorId ?? default, match.RegionExecution);
            var endpoints = AuthoritativeCommands(match, AuthorityMode, abilities);
            Commands = new ScopedCommandBus(endpoints.Bus, lifetime, GoneAnswer);
            authenticatedDispatcher = new ScopedCommandDispatcher(endpoints.Dispatcher, lifetime, GoneAnswer);
            queries = AuthoritativeQueries(match, dependencies, abilities);
        }
        Queries = new ScopedQueryBus(queries, lifetime, nameof(MatchScope));
    }

    public MatchSessionId SessionId { get; }

    public MatchAuthorityMode AuthorityMode { get; }

    public ICommandBus Commands { get; }

    public IQueryBus Queries { get; }

    public CancellationToken LifetimeToken => lifetime.Token;

    /// <summary>Returns the entrance for callers that bring their own context. A match that is simulated elsewhere has none.</summary>
    public bool TryGetAuthenticatedDispatcher([NotNullWhen(true)] out ICommandDispatcher? dispatcher) =>
        (dispatcher = authenticatedDispatcher) is not null;

    /// <summary>Closes the connection to the host even if ending the match's work fails.</summary>
    public void Dispose()
    {
        if (Interlocked.Exchange(ref disposed, 1) != 0) return;
        try
        {
            lifetime.Dispose();
        }
        finally
        {
            ownedRemoteGateway?.Dispose();
        }
    }

    private static CommandBusEndpoints AuthoritativeCommands(
        AuthoritativeMatchDependencies match, MatchAuthorityMode mode, AbilityRuntimeComposition abilities) =>
        StandardPipeline.Create(
                MatchCommandPolicies.Create(), match.UnitOfWork,
                new MatchSimulationAdmissionMiddleware(mode, match.CommandAdmission))
            .Register(new SelectDeploymentDestinationHandler(match.Deployment))
            .Register(new SpawnWarriorsHandler(match.ForceSpawn))
            .Register(new RecallWarriorsHandler(match.ForceSpawn))
            .Register(new ActivateBuffHandler(match.BuffActivation))
            .Register(new RequestRewardOfferHandler(match.Rewards))
            .Register(new SelectRewardHandler(match.Rewards))
            .Register(new ApplyPlayerProgressionHandler(match.Progression))
            .Register(new CompleteMatchHandler(match.Lifecycle))
            .Register(abilities.ActivationHandler)
            .Build(match.ContextFactory);

    private static IQueryBus AuthoritativeQueries(
        AuthoritativeMatchDependencies match, MatchScopeDependencies dependencies, AbilityRuntimeComposition abilities) =>
        new QueryBusBuilder()
            .Register(new GetRewardOfferHandler(dependencies.LocalPlayer, match.Rewards))
            .Register(new GetMatchStatusHandler(match.Lifecycle))
            .Register(new GetMatchStatusPresentationHandler(match.Lifecycle))
            .Register(abilities.CooldownsHandler)
            .Build();

    private static IQueryBus ReplicaQueries(IMatchReplicaPort replica) =>
        new QueryBusBuilder()
            .Register(new GetMatchReplicaHandler(replica))
            .Register(new GetMatchStatusPresentationHandler(replica))
            .Register(new GetReplicaAbilityCooldownsHandler(replica))
            .Build();
}
