using Application.Commands;
using Application.Match.Bots;
using Application.Match.Forces;
using Application.Tests.Support;

namespace Application.Tests.Match.Bots;

public class BotParticipantControllerTests : IBotParticipantSnapshotSource, ICommandDispatcher
{
    private readonly List<string> sent = [];
    private bool refuses = true;

    [Fact]
    public async Task A_refused_command_ends_the_step_and_the_bot_tries_the_same_again()
    {
        var bot = new BotParticipantController(new(), this, this, new Contexts(() => Contexts.Of(CommandScope.Match)));

        Assert.Equal(CommandResultCode.InsufficientResources, (await bot.TickAsync(default)).Code);
        Assert.Equal(["to mine", "2 unit.archer"], sent);
        refuses = false;
        Assert.True((await bot.TickAsync(default)).IsSuccess);
        Assert.True((await bot.TickAsync(default)).IsSuccess);

        Assert.Equal(
            [
                "to mine", "2 unit.archer",
                "to mine", "2 unit.archer", "1 unit.builder",
                "to theirs", "4 unit.swordsman", "2 unit.archer",
            ],
            sent);
        await Assert.ThrowsAsync<OperationCanceledException>(async () => await bot.TickAsync(new(true)));
    }

    public BotParticipantSnapshot Capture() => new(
        [
            BotDecisionPolicyTests.Target(
                "mine", BotTargetKind.OwnedTower, level: 1,
                needs: [new(BotDecisionPolicy.Builder, 1), new(BotDecisionPolicy.Archer, 2)]),
            BotDecisionPolicyTests.Target("theirs", BotTargetKind.HostileVillage),
        ],
        [new(BotDecisionPolicy.Builder, 20), new(BotDecisionPolicy.Archer, 20), new(BotDecisionPolicy.Swordsman, 20)]);

    public ValueTask<CommandResult> DispatchAsync(ICommand command, CommandContext context, CancellationToken cancellationToken)
    {
        sent.Add(command switch
        {
            SelectDeploymentDestinationCommand select => $"to {select.DestinationId}",
            SpawnWarriorsCommand spawn => $"{spawn.Count} {spawn.UnitId}",
            _ => "?",
        });
        return new(command is SpawnWarriorsCommand && refuses
            ? CommandResult.Failure(CommandResultCode.InsufficientResources, "")
            : CommandResult.Success());
    }
}
