using Application.Abilities;
using Application.Commands;
using Application.Match;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Application.Scopes;
using Application.Tests.Support;
using Application.Transactions;
using Domain.Combat.Artillery;
using Domain.Combat.ModifierRegions;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Random;
using SharedKernel.Time;

namespace Application.Tests.Match;

/// <summary>A match without the engine, which records all that is asked of it.</summary>
internal sealed class MatchWorld
    : IDeploymentPort, IForceSpawnPort, IBuffActivationPort, IRewardOfferPort, IPlayerProgressionPort, IMatchLifecyclePort,
        IMatchCommandAdmissionPort, IClock, IPlayableSurfaceQuery, IAbilityActorAuthorizationPort, IRandomSource,
        IArtilleryStrikeExecutionPort, IModifierRegionExecutionPort
{
    public List<string> Calls { get; } = [];

    public double NowSeconds { get; set; } = 100;

    public CommandResult Admission { get; set; } = CommandResult.Success();

    public CommandResult AbilityAuthorization { get; set; } = CommandResult.Success();

    public static CommandResult Stopped { get; } =
        CommandResult.Failure(CommandResultCode.Unavailable, "The match simulation is not running.");

    public MatchScopeDependencies Dependencies(
        MatchAuthorityMode mode = MatchAuthorityMode.Offline, bool regions = true,
        CommandAuthority authority = CommandAuthority.Player) =>
        new(MatchSessionId.New(), mode, Contexts.Aslan, Authoritative(regions, authority), null);

    public AuthoritativeMatchDependencies Authoritative(
        bool regions = true, CommandAuthority authority = CommandAuthority.Player) =>
        new(
            this, this, this, this, this, this, this,
            new ScopeCommandContextFactory(Contexts.Aslan, CommandScope.Match, authority, new NewCorrelationIdSource()),
            new CompatibilityCommandUnitOfWork(), this, this, this, this, this, regions ? this : null);

    public CommandResult Select(PlayerId actor, SceneEntityId destinationId) => Note($"{actor} gathers at {destinationId}");

    public CommandResult Spawn(PlayerId actor, CatalogId unitId, int count, SceneEntityId destinationId) =>
        Note($"{actor} spawns {count} {unitId}");

    public CommandResult Recall(PlayerId actor) => Note($"{actor} recalls");

    public CommandResult Activate(PlayerId actor, CatalogId buffId) => Note($"{actor} activates {buffId}");

    public CommandResult Request(PlayerId actor, RuntimeEntityId lootId) => Note($"{actor} opens {lootId}");

    public CommandResult Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex) =>
        Note($"{actor} takes {optionIndex} of {lootId}");

    public RewardOfferReadModel? Read(PlayerId actor, RuntimeEntityId lootId) => null;

    public CommandResult Apply(PlayerId actor) => Note($"{actor} progresses");

    public CommandResult Complete(bool victory) => Note($"victory {victory}");

    public MatchStatusReadModel Read() => MatchStatusReadModel.FromPresentationPhase(MatchStatusPhase.Ended, true, true);

    CommandResult IMatchCommandAdmissionPort.Authorize(PlayerId actor) => Admission;

    CommandResult IAbilityActorAuthorizationPort.Authorize(PlayerId actor) => AbilityAuthorization;

    /// <summary>The ground is flat, at height 0, and ends 100 metres from the middle.</summary>
    public bool TrySample(GroundTargetPoint approximatePoint, double maximumDistance, out GroundTargetPoint sampledPoint)
    {
        var onGround = Math.Abs(approximatePoint.X) <= 100 && Math.Abs(approximatePoint.Y) <= maximumDistance;
        sampledPoint = onGround ? approximatePoint with { Y = 0 } : default;
        return onGround;
    }

    public float NextUnit() => 0;

    public void Execute(ArtilleryStrikeRequest request) =>
        Calls.Add($"{request.Shots.Count} shells at {request.Center.X},{request.Center.Y}");

    public void Execute(ModifierRegionRequest request) =>
        Calls.Add($"{request.DurationSeconds} s of thorns at {request.Center.X}");

    private CommandResult Note(string call)
    {
        Calls.Add(call);
        return CommandResult.Success();
    }
}
