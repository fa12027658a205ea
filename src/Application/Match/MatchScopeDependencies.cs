using Application.Abilities;
using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Replication;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Transactions;
using Domain.Combat.Artillery;
using Domain.Combat.ModifierRegions;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Random;
using SharedKernel.Time;

namespace Application.Match;

/// <summary>One match, its local player, and its dependencies: one of the two bundles, depending on where the match is simulated.</summary>
public sealed class MatchScopeDependencies
{
    public MatchScopeDependencies(
        MatchSessionId sessionId,
        MatchAuthorityMode authorityMode,
        PlayerId localPlayer,
        AuthoritativeMatchDependencies? authoritative,
        ReplicaMatchDependencies? replica)
    {
        if (sessionId.IsEmpty) throw new ArgumentException("A match session ID is required.", nameof(sessionId));
        if (localPlayer.IsEmpty) throw new ArgumentException("A local player is required.", nameof(localPlayer));
        if (!Enum.IsDefined(authorityMode))
        {
            throw new ArgumentOutOfRangeException(
                nameof(authorityMode), authorityMode, "The match authority mode is invalid.");
        }
        var simulatedHere = authorityMode != MatchAuthorityMode.PureClient;
        if (simulatedHere != authoritative is not null || simulatedHere != replica is null)
            throw new ArgumentException("Exactly the dependency bundle matching the authority mode is required.");
        (SessionId, AuthorityMode, LocalPlayer) = (sessionId, authorityMode, localPlayer);
        (Authoritative, Replica) = (authoritative, replica);
    }

    public MatchSessionId SessionId { get; }

    public MatchAuthorityMode AuthorityMode { get; }

    public PlayerId LocalPlayer { get; }

    public AuthoritativeMatchDependencies? Authoritative { get; }

    public ReplicaMatchDependencies? Replica { get; }
}

/// <summary>The dependencies of a match that is simulated here.</summary>
public sealed class AuthoritativeMatchDependencies(
    IDeploymentPort deployment,
    IForceSpawnPort forceSpawn,
    IBuffActivationPort buffActivation,
    IRewardOfferPort rewards,
    IPlayerProgressionPort progression,
    IMatchLifecyclePort lifecycle,
    IMatchCommandAdmissionPort commandAdmission,
    ICommandContextFactory contextFactory,
    ICommandUnitOfWork unitOfWork,
    IClock clock,
    IPlayableSurfaceQuery playableSurface,
    IAbilityActorAuthorizationPort abilityActorAuthorization,
    IRandomSource random,
    IArtilleryStrikeExecutionPort? artilleryExecution = null,
    IModifierRegionExecutionPort? regionExecution = null)
{
    public IDeploymentPort Deployment { get; } = Arguments.Required(deployment);

    public IForceSpawnPort ForceSpawn { get; } = Arguments.Required(forceSpawn);

    public IBuffActivationPort BuffActivation { get; } = Arguments.Required(buffActivation);

    public IRewardOfferPort Rewards { get; } = Arguments.Required(rewards);

    public IPlayerProgressionPort Progression { get; } = Arguments.Required(progression);

    public IMatchLifecyclePort Lifecycle { get; } = Arguments.Required(lifecycle);

    public IMatchCommandAdmissionPort CommandAdmission { get; } = Arguments.Required(commandAdmission);

    public ICommandContextFactory ContextFactory { get; } = Arguments.Required(contextFactory);

    public ICommandUnitOfWork UnitOfWork { get; } = Arguments.Required(unitOfWork);

    public IClock Clock { get; } = Arguments.Required(clock);

    public IPlayableSurfaceQuery PlayableSurface { get; } = Arguments.Required(playableSurface);

    public IAbilityActorAuthorizationPort AbilityActorAuthorization { get; } = Arguments.Required(abilityActorAuthorization);

    public IRandomSource Random { get; } = Arguments.Required(random);

    public IArtilleryStrikeExecutionPort? ArtilleryExecution { get; } = artilleryExecution;

    public IModifierRegionExecutionPort? RegionExecution { get; } = regionExecution;
}

/// <summary>The dependencies of a match that is simulated elsewhere.</summary>
public sealed class ReplicaMatchDependencies(IRemoteCommandGateway remoteCommands, IMatchReplicaPort replica)
{
    public IRemoteCommandGateway RemoteCommands { get; } = Arguments.Required(remoteCommands);

    public IMatchReplicaPort Replica { get; } = Arguments.Required(replica);
}
