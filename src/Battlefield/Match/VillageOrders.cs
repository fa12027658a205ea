using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match;

/// <summary>Lets the orders of players act on their villages. Each of them has a place of his own choice to which his people go.</summary>
public abstract class VillageOrders : IDeploymentPort, IForceSpawnPort, IAbilityActorAuthorizationPort
{
    private readonly Dictionary<PlayerId, WarriorDestination> chosen = [];

    /// <summary>The village that a player leads; null when he has none here.</summary>
    public abstract Village? VillageOf(PlayerId actor);

    /// <summary>Whether a player may give orders here. When he may, <see cref="VillageOf"/> has his village.</summary>
    public abstract CommandResult Authorize(PlayerId actor);

    public CommandResult Select(PlayerId actor, SceneEntityId destinationId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        var (village, found) = (VillageOf(actor)!, Find(destinationId));
        // His own camp takes nobody in any more, but his people can set out from there.
        if (found == null || !village.TrySelectWarriorSpawnPoint(found) && !found.CanReceiveOrdersFrom(village))
            return Refuse(CommandResultCode.NotFound, "The selected destination is unavailable.");
        chosen[actor] = found;
        return CommandResult.Success();
    }

    public CommandResult Spawn(PlayerId actor, CatalogId unitId, int count, SceneEntityId destinationId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        if (Trades.Named(unitId) is not { } type)
            return Refuse(CommandResultCode.NotFound, "The requested warrior type is unavailable.");
        if (!destinationId.IsEmpty && Select(actor, destinationId) is { IsSuccess: false } unreachable) return unreachable;
        return SendOut(VillageOf(actor)!, type, chosen.GetValueOrDefault(actor), count)
            ? CommandResult.Success()
            : Refuse(CommandResultCode.Conflict, "The existing warrior spawn mechanic rejected the request.");
    }

    public CommandResult Recall(PlayerId actor)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        VillageOf(actor)!.RecallIdleWarriors();
        return CommandResult.Success();
    }

    protected static CommandResult Refuse(CommandResultCode code, string message) => CommandResult.Failure(code, message);

    /// <summary>The place of that name.</summary>
    protected abstract WarriorDestination? Find(SceneEntityId destinationId);

    protected abstract bool SendOut(Village village, WarriorType type, WarriorDestination? place, int count);
}
