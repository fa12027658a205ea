using System.Diagnostics.CodeAnalysis;
using Application.Commands;
using SharedKernel.Identifiers;
using static Application.Commands.CommandResultCode;

namespace Application.Match.Remote;

/// <summary>
/// Sends a player's commands to the machine that simulates his match. Every command gets exactly one result, even if no answer ever
/// arrives. A gateway serves one connection; the next connection needs a new one.
/// </summary>
/// <param name="send">Sends an envelope to the host, whose answers go to <see cref="Take"/>.</param>
public sealed class RemoteCommandGateway(MatchSessionId session, Action<CommandEnvelope> send, TimeProvider? time = null) : IRemoteCommandGateway
{
    private const int MostPending = 64;
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(10);

    private readonly Lock gate = new();
    private readonly Dictionary<string, (long Number, TaskCompletionSource<CommandResult> Answer)> pending = [];
    private long lastNumber;
    private string? closeReason;

    public async ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand
    {
        TaskCompletionSource<CommandResult> answer = new();
        if (!TryEnter(command, answer, out var envelope, out var refusal)) return refusal;
        var id = envelope.Correlation;
        using var timeout = (time ?? TimeProvider.System).CreateTimer(
            _ => Complete(id, Failure(Unavailable, "Remote command timed out.")), null, AnswerTimeout, Timeout.InfiniteTimeSpan);
        using var cancellation = cancellationToken.Register(() => Complete(id, CommandResult.Cancelled()));
        if (!answer.Task.IsCompleted) Send(envelope);
        return await answer.Task;
    }

    /// <summary>Takes in an answer of the host. It is ignored if its command is unknown or already has a result.</summary>
    public void Take(CommandAnswer answer)
    {
        if (answer.Session != $"{session}" || answer.Code == Uninitialized || !Enum.IsDefined(answer.Code)) return;
        Complete(answer.Correlation, new(answer.Code, answer.Message), answer.Number);
    }

    /// <summary>Called when the connection to the host is lost. Cancels every command that still waits for an answer.</summary>
    public void Disconnect() => Close("Remote command transport disconnected.");

    public void Dispose() => Close("Remote command gateway is disposed.");

    private static CommandResult Failure(CommandResultCode code, string message) => CommandResult.Failure(code, message);

    /// <summary>Numbers a command and remembers that it waits for an answer, or says why it can't be sent.</summary>
    private bool TryEnter(
        ICommand? command, TaskCompletionSource<CommandResult> answer, [NotNullWhen(true)] out CommandEnvelope? envelope, out CommandResult refusal)
    {
        envelope = null;
        lock (gate)
        {
            // The first reason that applies counts. Only a command without any is encoded, which fills the envelope.
            refusal = closeReason is not null ? CommandResult.Cancelled(closeReason)
                : command is null ? Failure(Invalid, "Command cannot be null.")
                : command is not IRemotelyRoutableCommand ? Failure(Invalid, "Command is not remotely routable.")
                : pending.Count >= MostPending ? Failure(Unavailable, "Remote command gateway pending capacity was exceeded.")
                : !CommandCodecs.TryWrite(command, session, CorrelationId.New(), lastNumber + 1, out envelope)
                    ? Failure(Invalid, "Command type is not registered.")
                : default;
            if (envelope is not null) pending.Add(envelope.Correlation, (++lastNumber, answer));
            return envelope is not null;
        }
    }

    private void Send(CommandEnvelope envelope)
    {
        try
        {
            send(envelope);
        }
        catch (Exception)
        {
            Complete(envelope.Correlation, Failure(Unavailable, "Remote command transport send failed."));
        }
    }

    /// <summary>
    /// Gives a command its result and removes it from the table, which can happen only once. The caller of the command goes on outside
    /// the lock.
    /// </summary>
    private void Complete(string id, CommandResult result, long? number = null)
    {
        TaskCompletionSource<CommandResult> answer;
        lock (gate)
        {
            if (!pending.TryGetValue(id, out var waiting) || (number ?? waiting.Number) != waiting.Number) return;
            pending.Remove(id);
            answer = waiting.Answer;
        }
        answer.SetResult(result);
    }

    private void Close(string reason)
    {
        string[] unanswered;
        lock (gate)
        {
            closeReason ??= reason;
            unanswered = [.. pending.Keys];
        }
        foreach (var id in unanswered) Complete(id, CommandResult.Cancelled(reason));
    }
}
