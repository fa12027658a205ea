using Application.Accounts;
using Application.Commands;
using Application.Queries;

namespace Varrow.Accounts;

/// <summary>
/// Carries out what a player asks of his account and shows it twice: locked, as it was, and then as it became. What went wrong is
/// in the result.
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
            // Nobody looks any more.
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

    /// <summary>Shows what has happened to the session since it was last shown.</summary>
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

/// <summary>What a game shows of the account.</summary>
public interface IAccountView
{
    void SetAccess(AccountAccessState access);

    /// <param name="busy">A request is under way, and nothing else can be asked.</param>
    void Render(AccountSessionReadModel session, bool busy);
}
