using Application.Commands;
using Application.Match.Debugging;
using Application.Transactions;

namespace Application.Tests.Match;

public sealed class DebugMatchScopeTests : IDebugMatchAdministrationPort
{
    private readonly List<string> calls = [];

    [Fact]
    public async Task A_developer_rules_the_match_until_it_is_gone()
    {
        DebugMatchScope scope = new(this, new CompatibilityCommandUnitOfWork());

        Assert.True((await scope.Commands.DispatchAsync(new AddMatchResourcesDebugCommand(500))).IsSuccess);
        Assert.True((await scope.Commands.DispatchAsync(new HealVillageDebugCommand())).IsSuccess);
        Assert.Equal(new(3, 700, 12), await scope.Queries.QueryAsync(new GetDebugMatchStateQuery()));
        scope.Dispose();

        Assert.Equal(
            CommandResult.Cancelled("Debug match scope is disposed."),
            await scope.Commands.DispatchAsync(new KillAllEnemiesDebugCommand()));
        await Assert.ThrowsAsync<ObjectDisposedException>(
            async () => await scope.Queries.QueryAsync(new GetDebugMatchStateQuery()));
        Assert.Equal(["500 gold", "heal"], calls);
    }

    public CommandResult AddResources(int amount) => Note($"{amount} gold");

    public CommandResult TriggerNextWave() => Note("wave");

    public CommandResult KillAllEnemies() => Note("kill");

    public CommandResult HealVillage() => Note("heal");

    public CommandResult CompleteVictory() => Note("win");

    public DebugMatchReadModel ReadDebugState() => new(3, 700, 12);

    private CommandResult Note(string call)
    {
        calls.Add(call);
        return CommandResult.Success();
    }
}
