using Application.Commands;
using Application.Match.Admission;
using Application.Match.Forces;
using Application.Match.Status;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Offline;

/// <summary>Carries out the commands of a match that is played alone in its scene, for one player and his village.</summary>
public sealed partial class OfflineMatchGameplayPorts
    : VillageOrders, IMatchCommandAdmissionPort, IPlayerProgressionPort, IMatchLifecyclePort, IDisposable
{
    private readonly Commander controller;
    private readonly PlayerId player;
    private readonly LootOpener? loot;
    private readonly Dictionary<SceneEntityId, WarriorDestination> destinations = [];
    private bool ended, victory;

    public OfflineMatchGameplayPorts(Commander controller, PlayerId player, LootOpener? loot)
    {
        if (controller == null) throw new ArgumentNullException(nameof(controller));
        if (player.IsEmpty) throw new ArgumentException("A local player is required.", nameof(player));
        (this.controller, this.player, this.loot) = (controller, player, loot);
        if (controller.BattleWaves != null) controller.BattleWaves.OnGameCompleted += RecordEnd;
    }

    protected override CommandResult NoSuchPlace => Refuse(CommandResultCode.NotFound, "The selected offline destination is unavailable.");

    private Village? Village => controller.LocalVillage;

    public void RegisterDestination(SceneEntityId id, WarriorDestination destination)
    {
        if (id.IsEmpty) throw new ArgumentException("A destination identity is required.", nameof(id));
        if (destination == null) throw new ArgumentNullException(nameof(destination));
        destinations[id] = destination;
    }

    public override Village? VillageOf(PlayerId actor) => actor == player ? Village : null;

    public override CommandResult Authorize(PlayerId actor)
    {
        if (ended) return Refuse(CommandResultCode.Unavailable, "The offline match has ended.");
        return VillageOf(actor) != null
            ? CommandResult.Success()
            : Refuse(CommandResultCode.Forbidden, "The player does not own the offline village.");
    }

    public CommandResult Apply(PlayerId actor)
    {
        if (Authorize(actor) is { IsSuccess: false } refused) return refused;
        Village!.SetMetaProgressionSnapshot(PlayerRecord.Instance.CreateSnapshot());
        return CommandResult.Success();
    }

    public CommandResult Complete(bool didWin)
    {
        if (controller.BattleWaves == null) return Refuse(CommandResultCode.Unavailable, "");
        controller.BattleWaves.EndGame(didWin);
        RecordEnd(didWin, 0);
        return CommandResult.Success();
    }

    MatchStatusReadModel IMatchLifecyclePort.Read() => MatchStatusReadModel.FromPresentationPhase(
        ended ? MatchStatusPhase.Ended : MatchStatusPhase.Running, ended, ended && victory);

    public void Dispose()
    {
        if (controller != null && controller.BattleWaves != null) controller.BattleWaves.OnGameCompleted -= RecordEnd;
    }

    protected override WarriorDestination? Find(SceneEntityId destinationId)
    {
        var found = destinations.GetValueOrDefault(destinationId);
        if (found != null) return found;
        return controller.SelectedDestination.OrNull() is { } selected && selected.SceneId == destinationId ? selected : null;
    }

    protected override bool SendOut(Village village, WarriorType type, WarriorDestination? place, int count) =>
        place != null && village.SpawnWarriors(type, place, count);

    private void RecordEnd(bool didWin, int metaPoints) => (victory, ended) = (didWin, true);
}
