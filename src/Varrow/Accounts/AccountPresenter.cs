using Application.Accounts;
using Application.Commands;
using Application.Queries;

namespace Varrow.Accounts;

/// <summary>
/// Carries out a player's requests concerning his account. The view is shown twice for each: locked with the old state, then with the
/// new one. Failures are in the result.
/// </summary>
public sealed class AccountPresenter(ICommandBus commands, IQueryBus queries, IAccountView view)
{
    private readonly ICommandBus commands = commands ?? throw new ArgumentNullException(nameof(commands));
    private readonly IQueryBus queries = queries ?? throw new ArgumentNullException(nameof(queries));
    private readonly IAccountView view = view ?? throw new ArgumentNullException(nameof(view));

    public async Task InitializeAsync(bool configured, bool batchOrHeadless, bool gameplayScene, CancellationToken cancellationToken)
    {
        var access = AccountAccessPolicy.Evaluate(configured, batchOrHeadless, gameplayScene);
        view.SetAccess(access);
        if (!access.PanelAccessEnabled)
        {
            view.Render(new(configured, false, default, "", ""), busy: false);
            return;
        }
        try
        {
            await RenderAsync(busy: false, cancellationToken);
        }
        catch (OperationCanceledException)
        {
            // The view is gone, so there is nothing to show.
        }
    }

    public Task<CommandResult> SignUpAsync(string email, string password, CancellationToken cancellationToken) =>
        DispatchAndRenderAsync(new SignUpAccountCommand(email, password), cancellationToken);

    public Task<CommandResult> SignInAsync(string email, string password, CancellationToken cancellationToken) =>
        DispatchAndRenderAsync(new SignInAccountCommand(email, password), cancellationToken);

    public Task<CommandResult> SignOutAsync(CancellationToken cancellationToken) =>
        DispatchAndRenderAsync(new SignOutAccountCommand(), cancellationToken);

    public Task<CommandResult> DeleteAccountAsync(CancellationToken cancellationToken) =>
        DispatchAndRenderAsync(new DeleteAccountCommand(), cancellationToken);

    /// <summary>Shows the session as it is by now.</summary>
    public Task SynchronizeAsync() => RenderAsync(busy: false, default);

    private async Task<CommandResult> DispatchAndRenderAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand
    {
        try
        {
            await RenderAsync(busy: true, cancellationToken);
            var result = await commands.DispatchAsync(command, cancellationToken);
            await RenderAsync(busy: false, cancellationToken);
            return result;
        }
        catch (OperationCanceledException)
        {
            return CommandResult.Cancelled("Command dispatch was cancelled.");
        }
    }

    private async Task RenderAsync(bool busy, CancellationToken cancellationToken) =>
        view.Render(await queries.QueryAsync(new GetAccountSessionQuery(), cancellationToken), busy);
}

/// <summary>The part of a game that shows the account.</summary>
public interface IAccountView
{
    void SetAccess(AccountAccessState access);

    /// <param name="busy">Whether a request is under way, during which no other can be made.</param>
    void Render(AccountSessionReadModel session, bool busy);
}
