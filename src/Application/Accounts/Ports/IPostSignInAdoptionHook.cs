using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>Adds to an account what its owner did before he signed in.</summary>
public interface IPostSignInAdoptionHook
{
    ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken);
}

/// <summary>Does nothing, for games without anything to take over.</summary>
public sealed class NoOpPostSignInAdoptionHook : IPostSignInAdoptionHook
{
    public ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken) =>
        new(CommandResult.Success());
}
