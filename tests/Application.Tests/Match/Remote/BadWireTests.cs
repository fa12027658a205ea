using Application.Commands;
using Application.Match.Remote;
using Application.Match.Rewards;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Remote;

/// <summary>Two players give orders over a connection that loses, doubles, delays and corrupts messages.</summary>
public class BadWireTests
{
    private const int Orders = 600;

    private readonly RemoteWorld host = new();
    private readonly MatchSessionId session = MatchSessionId.New();
    private readonly List<(double At, Action Arrive)> underWay = [];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Each_remote_command_runs_once_for_its_own_player_and_is_answered_once(int seed)
    {
        Random dice = new(seed);
        // Orders take their time, so copies arrive while the first still runs.
        host.Answer = () =>
        {
            TaskCompletionSource<CommandResult> done = new();
            underWay.Add((host.Clock.NowSeconds + dice.NextDouble(), () => done.SetResult(CommandResult.Success())));
            return done.Task;
        };
        var given = new List<(string Player, ulong Loot, Task<CommandResult> Heard)>();
        var gateways = new[] { "murat", "zaur" }.ToDictionary(player => player, player => Connect(player, dice));
        for (ulong loot = 1; loot <= Orders; loot++)
        {
            var player = loot % 2 == 0 ? "murat" : "zaur";
            given.Add((player, loot, gateways[player].DispatchAsync(new RequestRewardOfferCommand(new(loot)), default).AsTask()));
            Pass(.2);
        }
        for (var i = 0; i < 100; i++) Pass(.2);

        Assert.All(given, order => Assert.True(order.Heard.IsCompletedSuccessfully));
        var ran = host.Ran.Select(one => ($"{one.Player}", ((RequestRewardOfferCommand)one.Order).LootId.Value)).ToHashSet();
        Assert.Equal(host.Ran.Count, ran.Count);
        Assert.Subset(given.Select(order => (order.Player, order.Loot)).ToHashSet(), ran);
        var heard = given.Where(order => order.Heard.Result.IsSuccess).Select(order => (order.Player, order.Loot)).ToHashSet();
        Assert.Subset(ran, heard);
        Assert.InRange(heard.Count, Orders / 3, Orders - 1);
        Assert.Empty(host.Failures);
    }

    private static CommandEnvelope Spoil(CommandEnvelope sent, Random dice)
    {
        var payload = sent.Payload.ToArray();
        payload[dice.Next(payload.Length)] ^= (byte)(1 << dice.Next(8));
        return dice.Next(6) switch
        {
            0 => sent with { Number = sent.Number + dice.Next(1, 50) },
            1 => sent with { Kind = "match.recall-warriors.v1" },
            2 => sent with { Session = $"{MatchSessionId.New()}" },
            3 => sent with { Correlation = $"{CorrelationId.New()}" },
            4 => sent with { Fingerprint = sent.Fingerprint.ToUpperInvariant() },
            _ => sent with { Payload = payload },
        };
    }

    private static CommandAnswer Spoil(CommandAnswer sent, Random dice) => dice.Next(4) switch
    {
        0 => sent with { Number = sent.Number + 1 },
        1 => sent with { Code = (CommandResultCode)dice.Next(9, 99) },
        2 => sent with { Session = "" },
        _ => sent with { Correlation = $"{CorrelationId.New()}" },
    };

    private RemoteCommandGateway Connect(string player, Random dice)
    {
        var connection = host.Enter(player, session);
        RemoteCommandGateway gateway = null!;
        gateway = new(session, envelope => Carry(envelope, Spoil, dice, Obey), host.Clock);
        return gateway;

        async void Obey(CommandEnvelope envelope)
        {
            var answer = await host.Ingress.ReceiveAsync(connection, envelope, default);
            Carry(answer, Spoil, dice, gateway.Take);
        }
    }

    private void Carry<T>(T message, Func<T, Random, T> spoil, Random dice, Action<T> arrive)
    {
        for (var copies = dice.Next(10) switch { 0 => 0, 1 or 2 => 2, _ => 1 }; copies > 0; copies--)
        {
            var carried = dice.Next(10) == 0 ? spoil(message, dice) : message;
            underWay.Add((host.Clock.NowSeconds + (dice.Next(10) == 0 ? 12 * dice.NextDouble() : .05), () => arrive(carried)));
        }
    }

    private void Pass(double seconds)
    {
        host.Clock.Pass(seconds);
        foreach (var due in underWay.Where(one => one.At <= host.Clock.NowSeconds).ToArray())
        {
            underWay.Remove(due);
            due.Arrive();
        }
    }
}
