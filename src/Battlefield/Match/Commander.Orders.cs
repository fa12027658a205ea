using Application.Commands;
using Application.Match.Forces;
using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Match;

// Turns what the player wants into commands. Their results change nothing here; refusals are logged.
public sealed partial class Commander
{
    /// <summary>Whether warriors can be sent anywhere now.</summary>
    public bool HasAvailableWarriorDestination => CurrentDestination != null;

    private WarriorDestination? CurrentDestination => SelectedDestination.OrNull() is { } place && CanSendTo(place) ? place : null;

    /// <summary>Whether this player's warriors may be sent to a place. They can't go where they start.</summary>
    public bool CanSendTo(WarriorDestination place) =>
        LocalVillage.OrNull() is { } own && place.CanReceiveOrdersFrom(own) && !own.IsWarriorSpawnPoint(place);

    public void SpawnWarriors(WarriorType type, int amount) => _ = Observe(SpawnWarriorsAsync(type, amount));

    public void RecallWarriors()
    {
        if (EnsureMatchCommands()) _ = Observe(DispatchMatchCommand(new RecallWarriorsCommand()));
    }

    public void ActivateBuff(BuffData buff)
    {
        if (LocalBuffSystem.OrNull() is { } buffs && BuffCatalog.TryGetId(buffs, buff, out var id) && EnsureMatchCommands())
            _ = Observe(DispatchMatchCommand(new ActivateBuffCommand(id)));
    }

    /// <summary>Sends a command to the match. An exception is logged and becomes a failed result.</summary>
    public async ValueTask<CommandResult> DispatchMatchCommand<TCommand>(TCommand command)
        where TCommand : ICommand
    {
        try
        {
            return await Match!.Commands.DispatchAsync(command, default);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            return CommandResult.Failure(CommandResultCode.Unavailable, "The match command could not be dispatched.");
        }
    }

    internal async ValueTask<CommandResult> SpawnWarriorsAsync(WarriorType type, int amount)
    {
        if (CurrentDestination.OrNull() is not { } place)
            return CommandResult.Failure(
                CommandResultCode.NotFound, "Cannot spawn this warrior type: no valid warrior destination.");
        if (!Enum.IsDefined(type))
            return CommandResult.Failure(CommandResultCode.NotFound, "Unknown warrior type.");
        return EnsureMatchCommands()
            ? await DispatchMatchCommand(new SpawnWarriorsCommand(type.UnitId(), amount, place.SceneId))
            : CommandResult.Failure(CommandResultCode.Unavailable, "The match has no commands.");
    }

    private async ValueTask Observe(ValueTask<CommandResult> dispatch)
    {
        var result = await dispatch;
        if (!result.IsSuccess) Log.Warning(result.Message);
    }
}
