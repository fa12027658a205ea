using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match;

/// <summary>Carries out the orders of players on their villages. Each player has chosen a place to which his warriors go.</summary>
public abstract class VillageOrders : IDeploymentPort, IForceSpawnPort, IAbilityActorAuthorizationPort
{
    private readonly Dictionary<PlayerId, WarriorDestination> chosen = [];

    /// <summary>Refusal of a place that the player selects.</summary>
    protected abstract CommandResult NoSuchPlace { get; }

    /// <summary>Refusal of a place to which new warriors shall go.</summary>
    protected virtual CommandResult NoSuchGoal => NoSuchPlace;

    protected virtual CommandResult NoSuchWarrior => Refuse(CommandResultCode.NotFound, "The requested warrior type is unavailable.");

    protected virtual CommandResult NotSentOut =>
        Refuse(CommandResultCode.Conflict, "The existing warrior spawn mechanic rejected the request.");

    /// <summary>Returns the village that a player leads, or null if he has none here.</summary>
    public abstract Village? VillageOf(PlayerId actor);

    /// <summary>Whether a player may give orders here. If he may, <see cref="VillageOf"/> returns his village.</summary>
    public abstract CommandResult Authorize(PlayerId actor);

    public CommandResult Select(PlayerId actor, SceneEntityId destinationId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        var (village, found) = (VillageOf(actor)!, Find(destinationId));
        // A player's own camp takes no more warriors, but they can set out from there.
        if (found == null || !village.TrySelectWarriorSpawnPoint(found) && !found.CanReceiveOrdersFrom(village))
            return NoSuchPlace;
        chosen[actor] = found;
        return CommandResult.Success();
    }

    public CommandResult Spawn(PlayerId actor, CatalogId unitId, int count, SceneEntityId destinationId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        if (Trades.Named(unitId) is not { } type) return NoSuchWarrior;
        if (!destinationId.IsEmpty && !Select(actor, destinationId).IsSuccess) return NoSuchGoal;
        return SendOut(VillageOf(actor)!, type, chosen.GetValueOrDefault(actor), count)
            ? CommandResult.Success()
            : NotSentOut;
    }

    public CommandResult Recall(PlayerId actor)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        VillageOf(actor)!.RecallIdleWarriors();
        return CommandResult.Success();
    }

    protected static CommandResult Refuse(CommandResultCode code, string message) => CommandResult.Failure(code, message);

    /// <summary>Returns the place with an id, or null if there is none.</summary>
    protected abstract WarriorDestination? Find(SceneEntityId destinationId);

    protected abstract bool SendOut(Village village, WarriorType type, WarriorDestination? place, int count);
}
