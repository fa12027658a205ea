using Application.Abilities;
using Application.Commands;
using Application.Match;
using Application.Tests.Match;
using Application.Tests.Support;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Application.Tests.Abilities;

/// <summary>Abilities as a match uses them, through its command bus.</summary>
public class AbilityTests
{
    private static readonly CatalogId Artillery = AbilityCatalog.Artillery.Id;
    private static readonly CatalogId Thicket = AbilityCatalog.Thicket.Id;

    private readonly MatchWorld world = new();

    [Fact]
    public async Task A_strike_falls_on_the_ground_and_then_rests_for_a_minute()
    {
        using var match = new MatchScope(world.Dependencies());

        Assert.True((await Use(match, Artillery, new(5, 30, 0))).IsSuccess);
        Assert.Equal(["6 shells at 5,0"], world.Calls);
        await AssertArtillery(remaining: 60, fill: 1);
        Assert.True((await Use(match, Thicket, new(7, 0, 0))).IsSuccess);
        Assert.Equal("40 s of thorns at 7", world.Calls[^1]);

        world.NowSeconds += 30;
        await AssertArtillery(remaining: 30, fill: .5);
        world.NowSeconds = 159.9;
        Assert.Equal(
            CommandResult.Failure(CommandResultCode.Conflict, "Ability is cooling down."), await Use(match, Artillery, default));
        world.NowSeconds = 160;
        await AssertArtillery(remaining: 0, fill: 0);
        Assert.True((await Use(match, Artillery, default)).IsSuccess);

        async Task AssertArtillery(double remaining, double fill)
        {
            var cooldowns = await match.Queries.QueryAsync(new GetAbilityCooldownsQuery());
            Assert.Equal(new(Artillery, 60, remaining, fill, remaining == 0), cooldowns[0]);
        }
    }

    [Fact]
    public async Task An_ability_that_cannot_be_used_says_why_and_starts_no_cooldown()
    {
        using var match = new MatchScope(world.Dependencies(regions: false));
        var unknown = CatalogId.Parse("ability.unknown");

        Assert.Equal("Ability is not configured.", (await Use(match, unknown, default)).Message);
        Assert.Equal("Ground target is outside the playable surface.", (await Use(match, Artillery, new(0, 41, 0))).Message);
        Assert.Equal("Ability effect is unavailable.", (await Use(match, Thicket, default)).Message);
        world.AbilityAuthorization = MatchWorld.Stopped;
        Assert.Equal(MatchWorld.Stopped, await Use(match, unknown, default));

        Assert.Empty(world.Calls);
        Assert.All(await match.Queries.QueryAsync(new GetAbilityCooldownsQuery()), cooldown => Assert.True(cooldown.IsReady));
    }

    [Fact]
    public void An_ability_without_a_cooldown_is_always_ready_and_none_comes_twice()
    {
        var restless = new AbilityDefinition(Thicket, -5, 0, Thicket);
        Assert.Equal([new(Thicket, 0, 0, 0, IsReady: true)], new AbilityCooldownState([restless]).Read(Contexts.Aslan, nowSeconds: 100));
        Assert.Throws<ArgumentException>("definitions", () => new AbilityCooldownState([restless, restless]));
        Assert.Throws<ArgumentOutOfRangeException>(
            "cooldownSeconds", () => new AbilityDefinition(Thicket, double.NaN, 0, Thicket));
    }

    private static async Task<CommandResult> Use(MatchScope match, CatalogId ability, GroundTargetPoint target) =>
        await match.Commands.DispatchAsync(new ActivateAbilityCommand(ability, target));
}
