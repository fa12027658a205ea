using Application.Commands;
using Application.Scopes;
using SharedKernel.Identifiers;

namespace Application.Tests.Scopes;

public class ScopeCommandContextFactoryTests
{
    [Fact]
    public void Contexts_of_one_scope_differ_only_in_their_correlation_id()
    {
        var factory = new ScopeCommandContextFactory(
            null, CommandScope.Match, CommandAuthority.System, new NewCorrelationIdSource());
        var (first, second) = (factory.Create(), factory.Create());

        Assert.NotEqual(first.CorrelationId, second.CorrelationId);
        Assert.Equal(first, new CommandContext(second.ActorId, first.CorrelationId, second.Scope, second.Authority));
    }

    [Fact]
    public void A_player_needs_a_name_and_a_context_an_id()
    {
        Assert.Throws<ArgumentException>(
            "actorId", () => new ScopeCommandContextFactory(null, CommandScope.Game, CommandAuthority.Player, null!));
        var dry = new ScopeCommandContextFactory(null, CommandScope.Game, CommandAuthority.Debug, new Dry());
        Assert.Equal(
            "Correlation source returned an empty ID.", Assert.Throws<InvalidOperationException>(() => dry.Create()).Message);
    }

    private sealed class Dry : ICorrelationIdSource
    {
        public CorrelationId Next() => default;
    }
}
