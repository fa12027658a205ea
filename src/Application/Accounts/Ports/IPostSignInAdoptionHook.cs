using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>Takes over into an account what its owner did before he signed in.</summary>
public interface IPostSignInAdoptionHook
{
    ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken);
}

/// <summary>For games in which there is nothing to take over.</summary>
public sealed class NoOpPostSignInAdoptionHook : IPostSignInAdoptionHook
{
    public ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken) =>
        new(CommandResult.Success());
}
