using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Application.Accounts;
using Application.Accounts.Ports;
using Application.Accounts.Progress;
using Application.Commands;
using SharedKernel.Identifiers;

namespace Varrow.Accounts;

/// <summary>Keeps accounts, which have an email address and a password, and their progress on the hosted service.</summary>
public sealed class SupabaseAccountBackend(string? baseUrl, string? anonymousKey) : IAccountBackendPort, IAccountDeletionBackend
{
    private const string Fallback = "Request failed; check your connection and try again.", Progress = "/rest/v1/player_progress";

    private const int LongestToken = 8 << 10;

    private readonly SupabaseHttpClient http = new(baseUrl, anonymousKey);

    public bool IsConfigured => http.IsConfigured;

    public async ValueTask<AccountAuthenticationResult> SignUpAsync(string email, string password, CancellationToken cancellationToken)
    {
        var answer = await PostAsync("/auth/v1/signup", new CredentialsDto { email = email, password = password }, null, cancellationToken);
        if (answer.Status != 200) return AccountAuthenticationResult.Failed(answer.ErrorOr(Fallback));
        if (TryRead<SessionDto>(answer) is not { } received || !string.IsNullOrWhiteSpace(received.access_token)) return SessionOf(answer, null);
        // Where addresses are confirmed by mail, the service hides that an address has an account already: it answers as if it had created
        // one, which has no identities, and sends no mail.
        return received.identities is { Length: 0 }
            ? AccountAuthenticationResult.Failed("User already registered")
            : AccountAuthenticationResult.ConfirmationRequired(null);
    }

    public async ValueTask<AccountAuthenticationResult> SignInAsync(string email, string password, CancellationToken cancellationToken)
    {
        var answer = await PostAsync(
            "/auth/v1/token?grant_type=password", new CredentialsDto { email = email, password = password }, null, cancellationToken);
        return answer.Status == 200 ? SessionOf(answer, null) : AccountAuthenticationResult.Failed(answer.ErrorOr(Fallback));
    }

    public async ValueTask<AccountAuthenticationResult> RefreshAsync(AccountSession session, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(session);
        var answer = await PostAsync(
            "/auth/v1/token?grant_type=refresh_token", new RefreshDto { refresh_token = session.RefreshToken }, null, cancellationToken);
        return answer.Status switch
        {
            // The login page of a hotel's network may answer with status 200, too.
            200 when SessionOf(answer, session) is { Status: AccountAuthenticationStatus.SignedIn } renewed => renewed,
            400 or 401 or 403 => AccountAuthenticationResult.Failed(answer.ErrorOr(Fallback)),
            _ => AccountAuthenticationResult.TemporarilyUnavailable(answer.ErrorOr(Fallback)),
        };
    }

    public async ValueTask<CloudProgressReadResult> PullProgressAsync(AccountSession session, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(session);
        var answer = await http.SendAsync(
            "GET", $"{Progress}?select=data&user_id=eq.{Uri.EscapeDataString(session.Subject.ToString())}", null, session.AccessToken, null,
            cancellationToken);
        // For an account without progress, the service returns an empty list. Any other answer is an error: taken for an empty list, it
        // would have the player's progress replaced.
        if (answer.Status != 200 || TryRead<ProgressRowsDto>(answer)?.items is not { } rows)
            return CloudProgressReadResult.Failed(answer.ErrorOr(Fallback));
        return rows is [{ data: { } data }, ..]
            ? CloudProgressReadResult.Found(data.ToSnapshot())
            : CloudProgressReadResult.Missing();
    }

    public async ValueTask<CommandResult> PushProgressAsync(
        AccountSession session, CloudProgressSnapshot snapshot, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(session);
        ArgumentNullException.ThrowIfNull(snapshot);
        var record = new ProgressUpsertDto { user_id = session.Subject.ToString(), data = ProgressDto.Of(snapshot) };
        var answer = await http.SendAsync(
            "POST", Progress, Json.Write(record), session.AccessToken, "resolution=merge-duplicates", cancellationToken);
        return ResultOf(answer, answer.Status is 200 or 201);
    }

    public async ValueTask<CommandResult> DeleteOwnAccountAsync(AccountSession session, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(session);
        var answer = await http.SendAsync("POST", "/rest/v1/rpc/delete_own_account", "{}", session.AccessToken, null, cancellationToken);
        return ResultOf(answer, answer.IsSuccess);
    }

    private static CommandResult ResultOf(SupabaseHttpResponse answer, bool succeeded) =>
        succeeded ? CommandResult.Success() : CommandResult.Failure(CommandResultCode.Unavailable, answer.ErrorOr(Fallback));

    /// <param name="previous">The session that is being renewed. Values that the answer leaves out are taken from it.</param>
    private static AccountAuthenticationResult SessionOf(SupabaseHttpResponse answer, AccountSession? previous)
    {
        var received = TryRead<SessionDto>(answer);
        var (access, refresh) = (received?.access_token, received?.refresh_token);
        if (string.IsNullOrWhiteSpace(refresh)) refresh = previous?.RefreshToken;
        return PlayerId.TryParse(received?.user?.id ?? previous?.Subject.ToString(), out var subject) && IsToken(access) && IsToken(refresh)
            ? AccountAuthenticationResult.SignedIn(new(subject, received?.user?.email ?? previous?.Email, access, refresh))
            : AccountAuthenticationResult.Failed("The account service returned an invalid session.");
    }

    /// <summary>Returns null if the answer isn't JSON, because another server has answered in the service's place.</summary>
    private static T? TryRead<T>(SupabaseHttpResponse answer)
        where T : class
    {
        try
        {
            return answer.Read<T>();
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Whether a text can be a token. Tokens are sent in a header, which takes only a limited number of plain characters.</summary>
    private static bool IsToken([NotNullWhen(true)] string? text) =>
        text is { Length: > 0 and <= LongestToken } && text.All(static character => character is > ' ' and < '\x7f');

    private ValueTask<SupabaseHttpResponse> PostAsync<T>(string path, T record, string? bearerToken, CancellationToken cancellationToken) =>
        http.SendAsync("POST", path, Json.Write(record), bearerToken, null, cancellationToken);

    private sealed class CredentialsDto
    {
        public string email = "", password = "";
    }

    private sealed class RefreshDto
    {
        public string refresh_token = "";
    }

    private sealed class SessionDto
    {
        public string? access_token { get; set; }

        public string? refresh_token { get; set; }

        public UserDto? user { get; set; }

        /// <summary>The ways to sign in to a new account whose address isn't confirmed yet. Other answers don't have them here.</summary>
        public object[]? identities { get; set; }
    }

    private sealed class UserDto
    {
        public string? id { get; set; }

        public string? email { get; set; }
    }

    private sealed class ProgressRowsDto
    {
        public ProgressRowDto?[]? items { get; set; }
    }

    private sealed class ProgressRowDto
    {
        public ProgressDto? data { get; set; }
    }

    private sealed class ProgressUpsertDto
    {
        public string user_id = "";
        public ProgressDto data = new();
    }
}
