using Application.Abilities;
using Application.Commands;
using Application.Queries;
using Battlefield.Hud;
using SharedKernel.Geometry;
using SharedKernel.Time;

namespace Battlefield.Tests.Hud;

public sealed class AbilityTests : ICommandBus, IQueryBus, IClock, IViewportGroundTargetQuery
{
    private readonly List<ActivateAbilityCommand> used = [];
    private readonly AbilityHudPresenter hud;
    private readonly AbilityTargetingPresenter targeting;
    private IReadOnlyList<AbilityCooldownReadModel> cooldowns = [Rest(0), Rest(0, AbilityCatalog.Thicket)];
    private CommandResult answer = CommandResult.Success();
    private bool hasGround = true;

    public AbilityTests()
    {
        hud = new(this, this);
        targeting = new(this, this, hud);
    }

    public double NowSeconds { get; private set; } = 100;

    [Fact]
    public async Task The_second_press_uses_the_ability_where_the_view_looks()
    {
        Assert.True((await Press()).IsSuccess);
        Assert.Empty(used);
        Assert.True(State().Selected);
        Assert.True((await Press()).IsSuccess);
        Assert.Equal(new GroundTargetPoint(1, 2, 3), Assert.Single(used).Target);
        Assert.False(targeting.IsTargeting);
    }

    [Fact]
    public async Task Another_ability_takes_over_the_aim()
    {
        await Press();
        await targeting.ClickAsync(AbilityCatalog.Thicket.Id);
        Assert.Equal(AbilityCatalog.Thicket.Id, hud.Selected);
        Assert.Empty(used);
    }

    [Theory]
    [InlineData(CommandResultCode.Conflict)]
    [InlineData(CommandResultCode.Forbidden)]
    public async Task A_refused_ability_stays_aimed(CommandResultCode code)
    {
        await Press();
        answer = CommandResult.Failure(code, "");
        Assert.Equal(code, (await Press()).Code);
        Assert.True(targeting.IsTargeting);
    }

    [Fact]
    public async Task An_ability_cannot_be_used_outside_the_playable_ground()
    {
        await Press();
        hasGround = false;
        Assert.Equal(CommandResultCode.Invalid, (await Press()).Code);
        Assert.Empty(used);
        Assert.True(targeting.IsTargeting);
    }

    [Fact]
    public async Task A_resting_ability_and_one_that_the_match_does_not_know_are_refused()
    {
        cooldowns = [Rest(30)];
        Assert.Equal(CommandResultCode.Conflict, (await Press()).Code);
        Assert.Equal(CommandResultCode.NotFound, (await targeting.ClickAsync(AbilityCatalog.Thicket.Id)).Code);
        Assert.False(targeting.IsTargeting);
    }

    [Fact]
    public async Task A_cooldown_runs_on_until_the_match_says_something_new()
    {
        cooldowns = [Rest(30)];
        await hud.SynchronizeAsync();
        NowSeconds += 12;
        await hud.SynchronizeAsync();
        Assert.Equal((18, .3f), (State().Seconds, State().Cooldown));
        cooldowns = [Rest(24)];
        await hud.SynchronizeAsync();
        Assert.Equal(24, State().Seconds);
    }

    ValueTask<CommandResult> ICommandBus.DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
    {
        if (answer.IsSuccess) used.Add((ActivateAbilityCommand)(object)command);
        return new(answer);
    }

    ValueTask<TResult> IQueryBus.QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken) => new((TResult)cooldowns);

    bool IViewportGroundTargetQuery.TrySampleViewportCenter(double maximumDistance, out GroundTargetPoint sampledPoint)
    {
        sampledPoint = new(1, 2, 3);
        return hasGround;
    }

    private static AbilityCooldownReadModel Rest(double seconds, AbilityDefinition? ability = null) =>
        new((ability ?? AbilityCatalog.Artillery).Id, 60, seconds, seconds / 60, seconds <= 0);

    private ValueTask<CommandResult> Press() => targeting.ClickAsync(AbilityCatalog.Artillery.Id);

    private AbilityState State() => hud.TryGetAbility(AbilityCatalog.Artillery.Id, out var state) ? state : default;
}
