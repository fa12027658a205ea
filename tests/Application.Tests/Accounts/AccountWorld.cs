using System.Diagnostics.CodeAnalysis;
using Application.Accounts;
using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Tests.Accounts;

/// <summary>Backend, session store, device and match in one object, which records all that is asked of it.</summary>
internal sealed class AccountWorld
    : IAccountBackendPort, IAccountDeletionBackend, IAccountSessionStore, ICloudProgressPort, IActiveMatchState,
        IPostSignInAdoptionHook, IAccountDeletionCleanup, IAsyncDelay, IDisposable
{
    public static readonly CatalogId Armour = CatalogId.Parse("upgrade.armour");

    public List<string> Calls { get; } = [];

    public AccountSession? Stored { get; set; }

    public CloudProgressSnapshot Progress { get; set; } = new(5, 2, [new(Armour, 3)]);

    public KnownCloudProgress? Known { get; set; }

    public Func<Task<AccountAuthenticationResult>> Answer { get; set; } = () => Task.FromResult(SignedIn("new"));

    public Func<Task<CommandResult>> Deletion { get; set; } = () => Task.FromResult(CommandResult.Success());

    public Func<Task<CommandResult>> Push { get; set; } = () => Task.FromResult(CommandResult.Success("Saved."));

    public Func<CancellationToken, Task> Delay { get; set; } = _ => Task.CompletedTask;

    public CloudProgressReadResult Cloud { get; set; } = CloudProgressReadResult.Missing();

    public CloudProgressSnapshot? Pushed { get; private set; }

    public bool IsConfigured { get; set; } = true;

    public bool HasActiveMatch { get; set; }

    public static AccountAuthenticationResult SignedIn(string token) =>
        AccountAuthenticationResult.SignedIn(Session(token));

    public static AccountSession Session(string token) => new(PlayerId.Parse("aslan"), "a@b", token, token);

    public AccountSessionService Service(bool synchronizeProgress = true) =>
        new(this, this, this, this, this, this, synchronizeProgress);

    public ValueTask<AccountAuthenticationResult> SignUpAsync(string email, string password, CancellationToken token) =>
        Ask($"sign up {email}/{password}");

    public ValueTask<AccountAuthenticationResult> SignInAsync(string email, string password, CancellationToken token) =>
        Ask($"sign in {email}/{password}");

    public ValueTask<AccountAuthenticationResult> RefreshAsync(AccountSession session, CancellationToken token) =>
        Ask($"refresh {session.RefreshToken}");

    public ValueTask<CloudProgressReadResult> PullProgressAsync(AccountSession session, CancellationToken token)
    {
        Calls.Add("pull");
        return new(Cloud);
    }

    public ValueTask<CommandResult> PushProgressAsync(
        AccountSession session, CloudProgressSnapshot snapshot, CancellationToken token)
    {
        Calls.Add($"push {snapshot.MetaPoints}");
        Pushed = snapshot;
        Cloud = CloudProgressReadResult.Found(snapshot);
        return new(Push());
    }

    public ValueTask<CommandResult> DeleteOwnAccountAsync(AccountSession session, CancellationToken token)
    {
        Calls.Add("delete");
        return new(Deletion());
    }

    public bool TryLoad([NotNullWhen(true)] out AccountSession? session) => (session = Stored) is not null;

    public void Save(AccountSession session) => Stored = session;

    public void Clear() => Stored = null;

    public CloudProgressSnapshot Capture() => Progress;

    public void Apply(CloudProgressSnapshot snapshot) => Progress = snapshot;

    public string FartherVillage(string village, string other) => other == "Pass" ? other : village;

    public ValueTask<CommandResult> TryAdoptAsync(AccountSession session, CancellationToken token)
    {
        Calls.Add("adopt");
        throw new HttpRequestException("Adoption never stands in the way.");
    }

    public void ClearLocalIdentity() => Calls.Add("forget me");

    public ValueTask DelayAsync(TimeSpan delay, CancellationToken token)
    {
        Calls.Add($"wait {delay.TotalSeconds}");
        return new(Delay(token));
    }

    public void Dispose() => Calls.Add("dispose");

    private ValueTask<AccountAuthenticationResult> Ask(string call)
    {
        Calls.Add(call);
        return new(Answer());
    }
}
