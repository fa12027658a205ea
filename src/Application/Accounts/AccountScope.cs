using Application.Accounts.Progress;
using Application.Commands;
using Application.Queries;
using Application.Scopes;

namespace Application.Accounts;

/// <summary>Provides the commands and queries for accounts. Disposes its dependencies.</summary>
public sealed class AccountScope : IDisposable
{
    private readonly ScopeLifetime lifetime = new();
    private readonly AccountSessionService accounts;
    private readonly CloudProgressSaveScheduler? saves;
    private readonly OwnedDisposables owned;

    public AccountScope(AccountScopeDependencies dependencies)
    {
        ArgumentNullException.ThrowIfNull(dependencies);
        accounts = new(
            dependencies.Backend, dependencies.Sessions, dependencies.Progression, dependencies.Adoption,
            dependencies.Matches, dependencies.DeletionCleanup, dependencies.SynchronizeProgress);
        if (accounts.Sync is { } sync) saves = new(sync, accounts, dependencies.Delay);

        var commands = StandardPipeline.Create(AccountCommandPolicies.Create(), dependencies.UnitOfWork)
            .RegisterAsync(new SignUpAccountHandler(accounts))
            .RegisterAsync(new SignInAccountHandler(accounts))
            .Register(new SignOutAccountHandler(accounts))
            .RegisterAsync(new DeleteAccountHandler(accounts))
            .RegisterAsync(new RestoreAccountSessionHandler(accounts))
            .RegisterAsync(new RefreshAccountSessionHandler(accounts))
            .Build(dependencies.ContextFactory);
        Commands = new ScopedCommandBus(commands.Bus, lifetime, "Account scope is disposed.");
        Queries = new QueryBusBuilder()
            .Register(new GetAccountSessionHandler(accounts))
            .Build();

        owned = new(
            accounts, saves, dependencies.Backend, dependencies.Sessions, dependencies.Progression,
            dependencies.Adoption, dependencies.Delay, dependencies.ContextFactory, dependencies.UnitOfWork);
    }

    public ICommandBus Commands { get; }

    /// <summary>Still answers after the scope was disposed.</summary>
    public IQueryBus Queries { get; }

    public IAccountSessionAccessor Sessions => accounts;

    /// <summary>Null where progress stays on the device.</summary>
    public ICloudProgressSaveScheduler? ProgressSaves => saves;

    public CancellationToken LifetimeToken => lifetime.Token;

    public void Dispose()
    {
        lifetime.Dispose();
        owned.Dispose();
    }
}

/// <summary>The part of the accounts that the account panel uses.</summary>
public interface IAccountPresentationScope
{
    /// <summary>Whether there is a backend to sign in to.</summary>
    bool IsConfigured { get; }

    ICommandBus Commands { get; }

    IQueryBus Queries { get; }
}
