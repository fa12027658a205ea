using Application.Commands;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Hosted;

/// <summary>Lets the commands of a match between players act on its arena, each on the village of whoever gives it.</summary>
/// <param name="seatOf">The place at which somebody plays, from 0; below that for whoever doesn't.</param>
public sealed class HostedMatchPorts(ArenaMatch match, Func<PlayerId, int> seatOf, IRewardOfferPort loot)
    : VillageOrders, IRewardOfferPort, IPlayerProgressionPort, IMatchLifecyclePort
{
    public override Village? VillageOf(PlayerId actor) =>
        match.VillageAt(seatOf(actor)).OrNull() is { IsDefeated: false } village ? village : null;

    /// <summary>Whoever waits for the match to go on may choose a place all the same.</summary>
    public override CommandResult Authorize(PlayerId actor) => VillageOf(actor) != null
        ? CommandResult.Success() : Refuse(CommandResultCode.Forbidden, "The player has no assigned village.");

    /// <summary>Between players everybody is as strong as on his first day.</summary>
    public CommandResult Apply(PlayerId actor) => Refuse(CommandResultCode.Forbidden, "Upgrades don't count between players.");

    /// <summary>Only villages that fall end such a match.</summary>
    public CommandResult Complete(bool victory) => Refuse(CommandResultCode.Forbidden, "Nobody can end a match between players.");

    CommandResult IRewardOfferPort.Request(PlayerId actor, RuntimeEntityId lootId) => loot.Request(actor, lootId);

    CommandResult IRewardOfferPort.Select(PlayerId actor, RuntimeEntityId lootId, int optionIndex) => loot.Select(actor, lootId, optionIndex);

    RewardOfferReadModel? IRewardOfferPort.Read(PlayerId actor, RuntimeEntityId lootId) => loot.Read(actor, lootId);

    MatchStatusReadModel IMatchLifecyclePort.Read() => match.Status;

    protected override WarriorDestination? Find(SceneEntityId destinationId) => match.Find(destinationId);

    protected override bool SendOut(Village village, WarriorType type, WarriorDestination? place, int count) =>
        match.SpawnWarriors(village, type, place, count);
}
