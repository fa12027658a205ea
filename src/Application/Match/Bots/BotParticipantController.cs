using Application.Commands;

namespace Application.Match.Bots;

/// <summary>Plays one seat of a match, with the same commands and under the same rules as a remote player.</summary>
public sealed class BotParticipantController(
    BotDecisionPolicy policy,
    IBotParticipantSnapshotSource snapshots,
    ICommandDispatcher commands,
    ICommandContextFactory contexts)
{
    private readonly BotDecisionPolicy policy = Arguments.Required(policy);
    private readonly IBotParticipantSnapshotSource snapshots = Arguments.Required(snapshots);
    private readonly ICommandDispatcher commands = Arguments.Required(commands);
    private readonly ICommandContextFactory contexts = Arguments.Required(contexts);

    /// <summary>Carries out one decision. The first refused command ends it, and the next call decides anew.</summary>
    public async ValueTask<CommandResult> TickAsync(CancellationToken cancellationToken)
    {
        cancellationToken.ThrowIfCancellationRequested();
        var decision = policy.Plan(snapshots.Capture());
        foreach (var command in decision.Commands)
        {
            var result = await commands.DispatchAsync(command, contexts.Create(), cancellationToken);
            if (!result.IsSuccess) return result;
        }
        policy.Commit(decision);
        return CommandResult.Success();
    }
}
