using Application.Commands;
using Application.Match.Forces;
using Application.Match.Remote;
using Application.Tests.Support;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Remote;

public class RemoteCommandGatewayTests
{
    private readonly HandClock clock = new();
    private readonly List<CommandEnvelope> sent = [];

    [Fact]
    public async Task Pending_remote_commands_fail_when_no_answer_can_come()
    {
        using CancellationTokenSource given = new();
        RemoteCommandGateway gateway = new(MatchSessionId.New(), sent.Add, clock);
        var orders = Enumerable.Range(0, 64).Select(_ => Recall(given.Token)).ToArray();
        Assert.Equal("Remote command gateway pending capacity was exceeded.", (await Recall(default)).Message);
        Assert.Equal(Enumerable.Range(1, 64).Select(number => (long)number), sent.Select(order => order.Number));

        given.Cancel();
        Assert.All(await Task.WhenAll(orders), order => Assert.Equal("Command dispatch was cancelled.", order.Message));
        Assert.Equal(CommandResultCode.Cancelled, (await Recall(given.Token)).Code);
        Assert.Equal(64, sent.Count);

        var late = Recall(default);
        clock.Pass(9.9);
        Assert.False(late.IsCompleted);
        clock.Pass(.1);
        Assert.Equal("Remote command timed out.", (await late).Message);

        var lost = Recall(default);
        gateway.Disconnect();
        gateway.Dispose();
        Assert.Equal("Remote command transport disconnected.", (await lost).Message);
        Assert.Equal(await lost, await Recall(default));

        Task<CommandResult> Recall(CancellationToken token) => gateway.DispatchAsync(new RecallWarriorsCommand(), token).AsTask();
    }

    [Fact]
    public async Task A_remote_command_that_cannot_be_sent_fails_with_a_message()
    {
        using RemoteCommandGateway gateway = new(MatchSessionId.New(), _ => throw new IOException("No way out."), clock);
        var answer = await gateway.DispatchAsync(new RecallWarriorsCommand(), default);
        Assert.Equal((CommandResultCode.Unavailable, "Remote command transport send failed."), (answer.Code, answer.Message));
    }
}
