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

    private readonly AccountRuntimeBootstrap accounts;
    private readonly PlayerPrefsLeaderboardIdentityStore identity = new();
    private readonly LeaderboardScope scope;

    public LeaderboardRuntimeBootstrap(AccountRuntimeBootstrap accounts)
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

    public async ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken cancellationToken)
    {
        var result = await scope.AdoptionHook.TryAdoptAsync(session, cancellationToken);
        await TakeNameAsync(replace: true);
        return result;
    }

    /// <summary>Takes over the name of the player's account if he has chosen none on this device.</summary>
    public Task LearnNameAsync() => TakeNameAsync(replace: false);

    /// <summary>Gives the player's account the name that he has chosen on this device, if it has none in ranked play yet.</summary>
    public async Task ShareNameAsync(CancellationToken cancellationToken = default)
    {
        var chosen = PlayerPrefsLeaderboardIdentityStore.ChosenName;
        if (!accounts.Community.SignedIn || chosen.Length == 0) return;
        try
        {
            if ((await accounts.Community.StateAsync(cancellationToken)).display_name.Length == 0)
                await accounts.Community.SetNameAsync(chosen, cancellationToken);
        }
        catch (InvalidOperationException refusal)
        {
            Log.Info($"The name {chosen} can't be used in ranked play: {refusal.Message}");
        }
    }

    /// <summary>Puts a result on the leaderboard, and tries again for a while if the service hasn't heard of the match yet.</summary>
    public async Task SubmitResultAsync(AuthoritativeMatchResult result)
    {
        await LearnNameAsync();
        for (var attempts = MaxAttempts; attempts > 0; attempts--)
        {
            if ((await Commands.DispatchAsync(new SubmitLeaderboardResultCommand(result))).IsSuccess) return;
            await Task.Delay(RetryDelay);
        }
        Log.Info("This result isn't on the leaderboard.");
    }

    public void Dispose() => scope.Dispose();

    /// <param name="replace">Whether the account's name replaces the one on this device, which may be that of another player.</param>
    private async Task TakeNameAsync(bool replace)
    {
        if (!IsWanted() || !accounts.Community.SignedIn) return;
        try
        {
            if ((await accounts.Community.StateAsync()).display_name is not { Length: > 0 } name || !IsWanted()) return;
            if (replace) Preferences.Delete(Network.PlayerName.Key);
            identity.PlayerName = name;
        }
        catch (Exception error)
        {
            Log.Info($"The name of the account isn't known here yet: {error.Message}");
        }

        bool IsWanted() => replace || PlayerPrefsLeaderboardIdentityStore.ChosenName.Length == 0;
    }
}
