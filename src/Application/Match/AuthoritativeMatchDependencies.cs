using Application.Abilities;
using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Transactions;
using Domain.Combat.Artillery;
using Domain.Combat.ModifierRegions;
using SharedKernel.Geometry;
using SharedKernel.Random;
using SharedKernel.Time;

namespace Application.Match;

/// <summary>What a match that is simulated here works with.</summary>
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
