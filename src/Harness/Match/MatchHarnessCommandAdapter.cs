using Application.Commands;
using Application.Match.Rewards;
using Battlefield.Economy;
using Battlefield.Match;

namespace Harness.Match;

/// <summary>Carries out a bot's orders in the same way as a player's.</summary>
public sealed class MatchHarnessCommandAdapter(Commander controller, MatchHarnessGameplaySnapshotSource snapshots) : ICommandBus
{
    public async ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken = default)
        where TCommand : ICommand
    {
        cancellationToken.ThrowIfCancellationRequested();
        if (command is ApplyHarnessProgressionCommand { UniformMultiplier: var multiplier }) return ApplyProgression((float)multiplier);
        if (!controller.EnsureMatchCommands())
            return CommandResult.Failure(CommandResultCode.Unavailable, "The harness gameplay adapter is not bound.");
        var result = await controller.DispatchMatchCommand(command);
        if (result.IsSuccess && command is SelectRewardCommand) snapshots.RecordLootCollected();
        return result;
    }

    private CommandResult ApplyProgression(float multiplier)
    {
        if (controller.LocalVillage.OrNull() is not { } village)
            return CommandResult.Failure(CommandResultCode.Unavailable, "The local village progression owner is unavailable.");
        village.SetMetaProgressionSnapshot(multiplier > 0 ? new(_ => multiplier) : PlayerRecord.Instance.CreateSnapshot());
        return CommandResult.Success();
    }
}
