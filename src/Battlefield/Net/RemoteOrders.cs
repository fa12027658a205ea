using Application.Commands;
using Engine.Networking;

namespace Battlefield.Net;

/// <summary>Carries a guest's orders to his host and brings back what came of them.</summary>
internal sealed class RemoteOrders(Func<Connection?> host) : IRemoteCommandGateway
{
    private readonly Dictionary<uint, TaskCompletionSource<CommandResult>> waiting = [];
    private uint last;

    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand
    {
        if (!Orders.CanTravel(command)) return Refused("This order can't be given from afar.");
        if (host() is not { } way) return Refused("The host isn't there.");
        TaskCompletionSource<CommandResult> answer = new();
        waiting[++last] = answer;
        way.Send(new OrderMessage(last, command));
        return new(answer.Task.WaitAsync(cancellationToken));

        static ValueTask<CommandResult> Refused(string why) => new(CommandResult.Failure(CommandResultCode.Unavailable, why));
    }

    public void Take(AnswerMessage answer)
    {
        if (waiting.Remove(answer.Number, out var order)) order.SetResult(new(answer.Code, answer.Words));
    }

    /// <summary>Whoever has lost his host gets no answer to what he has asked for.</summary>
    public void GiveUp()
    {
        TaskCompletionSource<CommandResult>[] lost = [.. waiting.Values];
        waiting.Clear();
        foreach (var order in lost) order.SetResult(CommandResult.Cancelled("The host has gone."));
    }

    public void Dispose() => GiveUp();
}
