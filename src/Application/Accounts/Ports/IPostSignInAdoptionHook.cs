using Application.Commands;

namespace Application.Accounts.Ports;

/// <summary>Takes over into an account what its owner did before he signed in.</summary>
public interface IPostSignInAdoptionHook
{
    ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken);
}
