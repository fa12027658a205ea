using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Tests.Commands;

public class CommandValueTests
{
    private static readonly PlayerId Aslan = PlayerId.Parse("aslan");

    [Fact]
    public void An_uninitialized_command_result_is_no_success_and_has_a_text()
    {
        CommandResult result = default;
        Assert.False(result.IsSuccess);
        Assert.False(result.IsInitialized);
        Assert.Equal("", result.Message);
        Assert.Equal(new CommandResult(CommandResultCode.Invalid, ""), CommandResult.Failure(CommandResultCode.Invalid, null));
    }

    [Theory]
    [InlineData(CommandResultCode.Success)]
    [InlineData(CommandResultCode.Uninitialized)]
    public void A_failure_needs_a_failing_code(CommandResultCode code)
    {
        var error = Assert.Throws<ArgumentException>("code", () => CommandResult.Failure(code, "No."));
        Assert.StartsWith("Failure requires a non-success result code.", error.Message);
    }

    [Fact]
    public void A_player_needs_an_actor_and_every_context_a_correlation_id()
    {
        var id = CorrelationId.New();
        Assert.True(new CommandContext(null, id, CommandScope.Match, CommandAuthority.System).IsValid);
        Assert.Throws<ArgumentException>(
            "actorId", () => new CommandContext(null, id, CommandScope.Game, CommandAuthority.Player));
        Assert.Throws<ArgumentException>(
            "actorId", () => new CommandContext(default(PlayerId), id, CommandScope.Game, CommandAuthority.Player));
        Assert.Throws<ArgumentException>(
            "correlationId", () => new CommandContext(null, default, CommandScope.Game, CommandAuthority.Player));
    }

    [Theory]
    [InlineData(CommandScope.Game, CommandAuthority.Player, true)]
    [InlineData((CommandScope)2, CommandAuthority.Player, false)]
    [InlineData(CommandScope.Match, (CommandAuthority)3, false)]
    public void A_context_outside_the_known_scopes_and_authorities_is_not_valid(
        CommandScope scope, CommandAuthority authority, bool valid) =>
        Assert.Equal(valid, new CommandContext(Aslan, CorrelationId.New(), scope, authority).IsValid);

    [Fact]
    public void A_default_context_is_not_valid() => Assert.False(default(CommandContext).IsValid);
}
