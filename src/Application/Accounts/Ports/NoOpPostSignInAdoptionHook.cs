using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>For games in which there is nothing to take over.</summary>
public sealed class NoOpPostSignInAdoptionHook : IPostSignInAdoptionHook
{
    public ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken) =>
        new(CommandResult.Success());
}
