using Application.Abilities;
using Application.Commands;
using Application.Match.Forces;
using Application.Match.Remote;
using Application.Match.Rewards;
using SharedKernel.Identifiers;

namespace Application.Tests.Match.Remote;

public class CommandIngressTests
{
    private static readonly CatalogId Archer = CatalogId.Parse("unit.archer");

    private readonly RemoteWorld host = new();
    private readonly MatchSessionId session = MatchSessionId.New();

    public static TheoryData<ICommand> Travellers =>
    [
        new SelectDeploymentDestinationCommand(SceneEntityId.Parse("башня")),
        new SpawnWarriorsCommand(Archer, 3, SceneEntityId.Parse("tower")),
        new SpawnWarriorsCommand(Archer, -1, default),
        new RecallWarriorsCommand(),
        new ActivateBuffCommand(CatalogId.Parse("buff.speed")),
        new RequestRewardOfferCommand(new(ulong.MaxValue)),
        new SelectRewardCommand(new(1), 2),
        new ApplyPlayerProgressionCommand(),
        new ActivateAbilityCommand(AbilityCatalog.Artillery.Id, new(1.5, -2, 1e9)),
    ];

    [Theory]
    [MemberData(nameof(Travellers))]
    public void An_order_arrives_as_it_was_given_or_not_at_all(ICommand order)
    {
        var sent = Write(order, 1);
        Assert.True(CommandCodecs.TryRead(sent, out var read, out _));
        Assert.Equal(order, read);

        // Nonsense with a correct fingerprint is refused as well, unless it happens to be a valid order.
        Random dice = new(7);
        for (var i = 0; i < 10_000; i++)
        {
            var nonsense = sent.Payload.ToArray().Concat(new byte[dice.Next(3)]).ToArray();
            if (nonsense.Length > 0) nonsense = nonsense[..dice.Next(nonsense.Length + 1)];
            for (var spoilt = dice.Next(4); spoilt > 0 && nonsense.Length > 0; spoilt--)
                nonsense[dice.Next(nonsense.Length)] = (byte)dice.Next(256);
            var signed = Sign(sent with { Payload = nonsense });
            if (!CommandCodecs.TryRead(signed, out read, out var fault)) Assert.Equal("Command payload is malformed.", fault);
            else Assert.Equal(signed.Payload.ToArray(), Write(read, 1).Payload.ToArray());
        }
    }

    /// <summary>An order that can't travel works for players who play alone, but not in a match.</summary>
    [Fact]
    public void Every_order_that_may_travel_is_tested_here()
    {
        var orders = typeof(IRemotelyRoutableCommand).Assembly.GetTypes().Where(static type =>
            type.IsClass && type.IsAssignableTo(typeof(IRemotelyRoutableCommand)));
        Assert.Empty(orders.Except(Travellers.Select(static order => order.Data.GetType())));
    }

    [Fact]
    public async Task An_order_is_judged_by_its_connection_its_number_and_its_words()
    {
        var connection = host.Enter("murat", session);
        var first = Write(new RecallWarriorsCommand(), 3);
        Assert.Equal(new($"{session}", first.Correlation, 3, CommandResultCode.Success, ""), await Send(first));

        (string Answer, CommandEnvelope Order)[] cases =
        [
            ("", first),
            ("Command sequence was already used for a different payload.", Write(new RecallWarriorsCommand(), 3)),
            ("Command sequence is stale.", Write(new RecallWarriorsCommand(), 2)),
            ("Command sequence is outside the acceptance window.", Write(new RecallWarriorsCommand(), 68)),
            ("Command sequence must be positive.", Write(new RecallWarriorsCommand(), 0)),
            ("Match session ID cannot be empty or malformed.", first with { Session = " " }),
            ("Command session does not match the authenticated connection.", Sign(first with { Session = "another" })),
            ("Correlation ID cannot be empty or malformed.", first with { Correlation = "" }),
            ("Command type is not registered.", first with { Kind = "match.complete.v1" }),
            ("Command payload fingerprint does not match.", first with { Kind = "match.apply-player-progression.v1" }),
            ("Command payload exceeds the protocol limit.", Sign(first with { Payload = new byte[CommandCodecs.LongestPayload + 1] })),
        ];
        foreach (var (answer, order) in cases) Assert.Equal(answer, (await Send(order)).Message);
        Assert.Equal("Connection is not authenticated.", (await host.Ingress.ReceiveAsync(99, first, default)).Message);
        Assert.Single(host.Ran);
        Assert.Equal("", (await Send(Write(new RecallWarriorsCommand(), 67))).Message);

        async Task<CommandAnswer> Send(CommandEnvelope order) => await host.Ingress.ReceiveAsync(connection, order, default);
    }

    [Fact]
    public async Task An_order_that_fails_is_reported_here_and_answered_there()
    {
        var connection = host.Enter("murat", session);
        host.Answer = () => throw new FormatException("a bug");
        var order = Write(new RecallWarriorsCommand(), 1);
        for (var i = 0; i < 2; i++)
            Assert.Equal("Command dispatch failed.", (await host.Ingress.ReceiveAsync(connection, order, default)).Message);
        Assert.Equal("a bug", Assert.Single(host.Failures).Message);
    }

    [Fact]
    public async Task A_host_still_accepts_commands_after_many_matches()
    {
        for (var i = 0; i < 300; i++)
        {
            var match = MatchSessionId.New();
            var connection = host.Enter("murat", match);
            Assert.True(CommandCodecs.TryWrite(new RecallWarriorsCommand(), match, CorrelationId.New(), 1, out var order));
            Assert.Equal("", (await host.Ingress.ReceiveAsync(connection, order, default)).Message);
            Assert.Equal([connection], host.Door.Clear(match));
        }
    }

    private static CommandEnvelope Sign(CommandEnvelope order) => order with { Fingerprint = CommandCodecs.FingerprintOf(order) };

    private CommandEnvelope Write(ICommand order, long number)
    {
        Assert.True(CommandCodecs.TryWrite(order, session, CorrelationId.New(), number, out var written));
        return written;
    }
}
