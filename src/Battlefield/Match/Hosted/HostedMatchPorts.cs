using Application.Commands;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Hosted;

/// <summary>Carries out the commands of a match between players in its arena, each on the village of the player who gave it.</summary>
/// <param name="seatOf">Returns the place of a player in the match, counted from 0, or a number below 0 if he has none.</param>
public sealed class HostedMatchPorts(ArenaMatch match, Func<PlayerId, int> seatOf, IRewardOfferPort loot)
    : VillageOrders, IRewardOfferPort, IPlayerProgressionPort, IMatchLifecyclePort
{
    protected override CommandResult NoSuchPlace =>
        Refuse(CommandResultCode.NotFound, "The deployment destination is not available in this arena.");

    protected override CommandResult NoSuchGoal =>
        Refuse(CommandResultCode.NotFound, "The recruitment destination is no longer available.");

    protected override CommandResult NoSuchWarrior => Refuse(CommandResultCode.NotFound, "The requested warrior type is not available.");

    protected override CommandResult NotSentOut =>
        Refuse(CommandResultCode.Unavailable, "The authoritative arena could not spawn the warriors.");

    public override Village? VillageOf(PlayerId actor) =>
        match.VillageAt(seatOf(actor)).OrNull() is { IsDefeated: false } village ? village : null;

    /// <summary>This doesn't ask whether the match runs: a player who waits for it to go on may still choose a place.</summary>
    public override CommandResult Authorize(PlayerId actor) => VillageOf(actor) != null
        ? CommandResult.Success() : Refuse(CommandResultCode.Forbidden, "The player has no assigned village.");

    /// <summary>Refuses, since between players all villages are as strong as without upgrades.</summary>
    public CommandResult Apply(PlayerId actor) => Refuse(CommandResultCode.Forbidden, "Upgrades don't count between players.");

    /// <summary>Refuses, since a match between players only ends when villages fall.</summary>
    public CommandResult Complete(bool victory) => Refuse(CommandResultCode.Forbidden, "Nobody can end a match between players.");

    CommandResult IRewardOfferPort.Request(PlayerId actor, RuntimeEntityId lootId) => loot.Request(actor, lootId);

    CommandResult IRewardOfferPort.Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex) =>
        Authorize(actor) is { IsSuccess: false } refused ? refused : loot.Select(actor, lootId, optionIndex);

    RewardOfferReadModel? IRewardOfferPort.Read(PlayerId actor, RuntimeEntityId lootId) => loot.Read(actor, lootId);

    MatchStatusReadModel IMatchLifecyclePort.Read() => match.Status;

    protected override WarriorDestination? Find(SceneEntityId destinationId) => match.Find(destinationId);

    protected override bool SendOut(Village village, WarriorType type, WarriorDestination? place, int count) =>
        match.SpawnWarriors(village, type, place, count);
}
