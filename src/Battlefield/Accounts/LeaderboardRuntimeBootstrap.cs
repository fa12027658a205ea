using Application.Accounts;
using Application.Accounts.Ports;
using Application.Commands;
using Application.Leaderboards;
using Application.Queries;
using Application.Scopes;
using Application.Transactions;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>The plain leaderboards, which need no account. When the player signs in, his earlier results move to his account.</summary>
public sealed class LeaderboardRuntimeBootstrap : IPostSignInAdoptionHook, ILeaderboardPresentationScope, IDisposable
{
    private const int MaxAttempts = 4;

    /// <summary>Pause between tries, since the server of the match may not have reported its result yet.</summary>
    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(2);

    private readonly IAccountSessionAccessor accounts;
    private readonly PlayerPrefsLeaderboardIdentityStore identity = new();
    private readonly LeaderboardScope scope;

    public LeaderboardRuntimeBootstrap(IAccountSessionAccessor accounts)
    {
        this.accounts = accounts;
        scope = new(new(
            new SupabaseLeaderboardBackend(SupabaseConfig.Url, SupabaseConfig.AnonKey), identity, accounts, new NewCorrelationIdSource(),
            new CompatibilityCommandUnitOfWork()));
    }

    public bool IsConfigured => SupabaseConfig.IsConfigured;

    public ICommandBus Commands => scope.Commands;

    public IQueryBus Queries => scope.Queries;

    public PlayerId CurrentIdentity => accounts.TryGetSession(out var session) ? session.Subject : identity.AnonymousId;

    /// <summary>The name that other players see, as stored on this device.</summary>
    public string PlayerName => identity.PlayerName;

    public ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken) =>
        scope.AdoptionHook.TryAdoptAsync(session, cancellationToken);

    /// <summary>Puts a result on the leaderboard, and tries again for a while if the service hasn't heard of the match yet.</summary>
    public async Task SubmitResultAsync(AuthoritativeMatchResult result)
    {
        for (var attempts = MaxAttempts; attempts > 0; attempts--)
        {
            if ((await Commands.DispatchAsync(new SubmitLeaderboardResultCommand(result))).IsSuccess) return;
            await Task.Delay(RetryDelay);
        }
        Log.Info("This result isn't on the leaderboard.");
    }

    public void Dispose() => scope.Dispose();
}
