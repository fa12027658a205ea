using Application.Abilities;
using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Rewards;
using Application.Match.Status;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Offline;

/// <summary>Lets the commands of a match that is played alone act on its scene. It serves one player and his village.</summary>
public sealed partial class OfflineMatchGameplayPorts
    : IDeploymentPort, IForceSpawnPort, IPlayerProgressionPort, IMatchLifecyclePort, IMatchCommandAdmissionPort,
        IAbilityActorAuthorizationPort, IDisposable
{
    private static readonly Dictionary<string, WarriorType> Units = new(StringComparer.Ordinal)
    {
        ["unit.builder"] = WarriorType.Builder, ["unit.archer"] = WarriorType.Archer, ["unit.swordsman"] = WarriorType.Swordsman,
    };

    private readonly TowerDefenseController controller;
    private readonly PlayerId player;
    private readonly LootManager? loot;
    private readonly Dictionary<SceneEntityId, WarriorDestination> destinations = [];
    private WarriorDestination? selectedDestination;
    private bool ended, victory;

    public OfflineMatchGameplayPorts(TowerDefenseController controller, PlayerId player, LootManager? loot)
    {
        if (controller == null) throw new ArgumentNullException(nameof(controller));
        if (player.IsEmpty) throw new ArgumentException("A local player is required.", nameof(player));
        (this.controller, this.player, this.loot) = (controller, player, loot);
        if (controller.SpawnController != null) controller.SpawnController.OnGameCompleted += NoteEnd;
    }

    private Village? Village => controller.LocalVillage;

    public void RegisterDestination(SceneEntityId id, WarriorDestination destination)
    {
        if (id.IsEmpty) throw new ArgumentException("A destination identity is required.", nameof(id));
        if (destination == null) throw new ArgumentNullException(nameof(destination));
        destinations[id] = destination;
    }

    public CommandResult Authorize(PlayerId actor)
    {
        if (ended) return Refuse(CommandResultCode.Unavailable, "The offline match has ended.");
        return actor == player && Village != null
            ? CommandResult.Success()
            : Refuse(CommandResultCode.Forbidden, "The player does not own the offline village.");
    }

    public CommandResult Select(PlayerId actor, SceneEntityId destinationId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        var found = destinations.GetValueOrDefault(destinationId);
        if (found == null && controller.SelectedDestination is var selected && selected != null && selected.SceneId == destinationId)
            found = selected;
        if (found == null || !found.CanReceiveOrdersFrom(Village!.TeamId))
            return Refuse(CommandResultCode.NotFound, "The selected offline destination is unavailable.");
        selectedDestination = found;
        controller.ApplyWarriorSpawnPoint(found);
        return CommandResult.Success();
    }

    public CommandResult Clear(PlayerId actor)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        selectedDestination = null;
        return CommandResult.Success();
    }

    public CommandResult Spawn(PlayerId actor, CatalogId unitId, int count, SceneEntityId destinationId)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        if (!Units.TryGetValue(unitId.Value, out var type))
            return Refuse(CommandResultCode.NotFound, "The requested warrior type is unavailable.");
        if (!destinationId.IsEmpty && Select(actor, destinationId) is { IsSuccess: false } unreachable) return unreachable;
        return selectedDestination != null && Village!.SpawnWarriors(type, selectedDestination, count)
            ? CommandResult.Success()
            : Refuse(CommandResultCode.Conflict, "The existing warrior spawn mechanic rejected the request.");
    }

    public CommandResult Recall(PlayerId actor)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        Village!.RecallIdleWarriors();
        return CommandResult.Success();
    }

    public CommandResult Apply(PlayerId actor)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        Village!.SetMetaProgressionSnapshot(MetaProgressionManager.Instance.CreateSnapshot());
        return CommandResult.Success();
    }

    public CommandResult Complete(bool didWin)
    {
        if (controller.SpawnController == null) return Refuse(CommandResultCode.Unavailable, "");
        controller.SpawnController.EndGame(didWin);
        NoteEnd(didWin, 0);
        return CommandResult.Success();
    }

    MatchStatusReadModel IMatchLifecyclePort.Read() => MatchStatusReadModel.FromPresentationPhase(
        ended ? MatchStatusPhase.Ended : MatchStatusPhase.Running, ended, ended && victory);

    public void Dispose()
    {
        if (controller != null && controller.SpawnController != null) controller.SpawnController.OnGameCompleted -= NoteEnd;
    }

    private static CommandResult Refuse(CommandResultCode code, string message) => CommandResult.Failure(code, message);

    private void NoteEnd(bool didWin, int metaPoints) => (victory, ended) = (didWin, true);
}
