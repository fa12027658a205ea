using Application.Commands;
using SharedKernel.Identifiers;
using static Application.Commands.CommandResultCode;

namespace Application.Match.Remote;

/// <summary>
/// Receives commands from other machines. Each runs at most once, and always in the name of the player to whom its connection belongs,
/// whatever the envelope says.
/// </summary>
/// <param name="report">Called with errors of which the player is told only in general terms.</param>
public sealed class CommandIngress(MatchAdmission admission, ICommandDispatcher dispatcher, Action<Exception> report)
{
    public async ValueTask<CommandAnswer> ReceiveAsync(int connection, CommandEnvelope envelope, CancellationToken cancellationToken)
    {
        var result = await AnswerAsync(connection, envelope, cancellationToken);
        return new(envelope.Session, envelope.Correlation, envelope.Number, result.Code, result.Message);
    }

    private static CommandResult Refuse(CommandResultCode code, string message) => CommandResult.Failure(code, message);

    private async ValueTask<CommandResult> AnswerAsync(int connection, CommandEnvelope envelope, CancellationToken cancellationToken)
    {
        if (!admission.TryGet(connection, out var sender)) return Refuse(Forbidden, "Connection is not authenticated.");
        if (!MatchSessionId.TryParse(envelope.Session, out var session)) return Refuse(Invalid, "Match session ID cannot be empty or malformed.");
        if (session != sender.Session) return Refuse(Forbidden, "Command session does not match the authenticated connection.");
        if (!CorrelationId.TryParse(envelope.Correlation, out var correlation))
            return Refuse(Invalid, "Correlation ID cannot be empty or malformed.");
        if (envelope.Number < 1) return Refuse(Invalid, "Command sequence must be positive.");
        if (envelope.Payload.Length > CommandCodecs.LongestPayload) return Refuse(Invalid, "Command payload exceeds the protocol limit.");
        // Decoded before the first wait, since the next message may overwrite the memory of this payload.
        if (!CommandCodecs.TryRead(envelope, out var command, out var fault)) return Refuse(Invalid, fault);

        CommandContext context = new(sender.Player, correlation, CommandScope.Match, CommandAuthority.Player);
        return await sender.Commands.RunOnceAsync(envelope.Number, envelope.Fingerprint, () => RunAsync(command, context, cancellationToken));
    }

    private async ValueTask<CommandResult> RunAsync(ICommand command, CommandContext context, CancellationToken cancellationToken)
    {
        try
        {
            return await dispatcher.DispatchAsync(command, context, cancellationToken);
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled();
        }
        catch (Exception error)
        {
            report(error);
            return Refuse(Unavailable, "Command dispatch failed.");
        }
    }
}
