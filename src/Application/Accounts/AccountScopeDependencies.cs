using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Commands;
using Application.Transactions;

namespace Application.Accounts;

/// <summary>The dependencies of an <see cref="AccountScope"/>.</summary>
public sealed class AccountScopeDependencies
{
    public AccountScopeDependencies(
        IAccountBackendPort backend,
        IAccountSessionStore sessions,
        ICloudProgressPort? progression,
        IPostSignInAdoptionHook adoption,
        IActiveMatchState matches,
        IAsyncDelay delay,
        ICommandContextFactory contextFactory,
        ICommandUnitOfWork unitOfWork,
        IAccountDeletionCleanup? deletionCleanup = null,
        bool synchronizeProgress = true)
    {
        SynchronizeProgress = synchronizeProgress;
        Backend = Arguments.Required(backend);
        Sessions = Arguments.Required(sessions);
        Progression = synchronizeProgress ? Arguments.Required(progression) : null;
        Adoption = Arguments.Required(adoption);
        Matches = Arguments.Required(matches);
        Delay = Arguments.Required(delay);
        ContextFactory = Arguments.Required(contextFactory);
        UnitOfWork = Arguments.Required(unitOfWork);
        DeletionCleanup = deletionCleanup;
    }

    /// <summary>Whether progress is kept with the account.</summary>
    public bool SynchronizeProgress { get; }

    public IAccountBackendPort Backend { get; }

    public IAccountSessionStore Sessions { get; }

    /// <summary>Null where progress stays on the device.</summary>
    public ICloudProgressPort? Progression { get; }

    public IPostSignInAdoptionHook Adoption { get; }

    public IActiveMatchState Matches { get; }

    public IAsyncDelay Delay { get; }

    public ICommandContextFactory ContextFactory { get; }

    public ICommandUnitOfWork UnitOfWork { get; }

    public IAccountDeletionCleanup? DeletionCleanup { get; }
}
