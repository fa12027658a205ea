using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Tests.Support;

/// <summary>Contexts as the scopes would make them, and a factory that counts how often it was asked.</summary>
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
