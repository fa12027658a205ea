using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Tests.Support;

/// <summary>Makes contexts as the scopes do, and counts how many were asked for.</summary>
internal sealed class Contexts(Func<CommandContext> make) : ICommandContextFactory
{
    public static readonly PlayerId Aslan = PlayerId.Parse("aslan");

    public int Made { get; private set; }

    public static CommandContext Of(
        CommandScope scope, CommandAuthority authority = CommandAuthority.Player, PlayerId? actor = null) =>
        new(authority == CommandAuthority.Player ? actor ?? Aslan : actor, CorrelationId.New(), scope, authority);

    public CommandContext Create()
    {
        Made++;
        return make();
    }
}
