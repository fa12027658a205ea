using Application.Accounts;
using Application.Accounts.Progress;
using Application.Commands;
using Engine;
using Harness.Accounts;
using SharedKernel.Identifiers;
using Varrow.Accounts;
using Varrow.Interface;

namespace Harness.Tests.Accounts;

public sealed class AccountBackendTests : IDisposable
{
    private const string Mail = "zelim@aul.example", Password = "tower-and-pass";

    private readonly StandInService service = new();
    private readonly SupabaseAccountBackend backend;

    public AccountBackendTests() => backend = new(service.Url + "//", $" {StandInService.Key} ");

    public void Dispose() => service.Dispose();

    [Fact]
    public void A_service_that_could_remember_nothing_does_not_begin() => Assert.Throws<DirectoryNotFoundException>(
        static () => new StandInService(file: Path.Combine(Path.GetTempPath(), Guid.NewGuid().ToString(), "data.json")));

    [Fact]
    public void A_service_that_can_remember_no_more_says_so()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        using StandInService forgetful = new(file: Path.Combine(folder, "data.json"));
        Directory.Delete(folder, recursive: true);
        Assert.Equal(500, forgetful.Answer(new(
            "POST", "/auth/v1/signup", "", StandInService.Key, StandInService.Key, null, null,
            $$"""{"email":"{{Mail}}","password":"{{Password}}"}""")).Status);
    }

    [Fact]
    public async Task Every_request_has_its_method_path_headers_and_body()
    {
        var first = (await backend.SignUpAsync(Mail, Password, default)).Session!;
        var second = (await backend.SignInAsync(Mail, Password, default)).Session!;
        var third = (await backend.RefreshAsync(second, default)).Session!;
        Assert.Equal(CloudProgressReadStatus.Missing, (await backend.PullProgressAsync(third, default)).Status);
        CloudProgressSnapshot progress = new(
            12.5, 3, [new(CatalogId.Parse("upgrade.tower-health"), 4)], "Shatoy", [new(CatalogId.Parse("map.a"), 0)], campRewardClaims: ["camp"]);
        Assert.True((await backend.PushProgressAsync(third, progress, default)).IsSuccess);
        Assert.Equal(progress, (await backend.PullProgressAsync(third, default)).Snapshot);
        Assert.True((await backend.DeleteOwnAccountAsync(third, default)).IsSuccess);

        var id = third.Subject.ToString();
        const string credentials = $$"""{"email":"{{Mail}}","password":"{{Password}}"}""";
        const string json = "application/json";
        (string Asked, string Bearer, string? Prefer, string? Type, string Body)[] table =
        [
            ("POST /auth/v1/signup", StandInService.Key, null, json, credentials),
            ("POST /auth/v1/token?grant_type=password", StandInService.Key, null, json, credentials),
            ("POST /auth/v1/token?grant_type=refresh_token", StandInService.Key, null, json, $$"""{"refresh_token":"{{second.RefreshToken}}"}"""),
            ($"GET /rest/v1/player_progress?select=data&user_id=eq.{id}", third.AccessToken, null, null, ""),
            ("POST /rest/v1/player_progress", third.AccessToken, "resolution=merge-duplicates", json,
                $$"""{"user_id":"{{id}}","data":{"metaPoints":12.5,"conquestPoints":3,"upgrades":[{"key":"upgrade.tower-health","level":4}]"""
                + ""","finishedVillage":"Shatoy","mapCompletedLevels":[{"key":"map.a","level":0}]"""
                + ""","campRewardClaims":["camp"],"mapSelectedLevels":[]}}"""),
            ($"GET /rest/v1/player_progress?select=data&user_id=eq.{id}", third.AccessToken, null, null, ""),
            ("POST /rest/v1/rpc/delete_own_account", third.AccessToken, null, json, "{}"),
        ];
        Assert.Equal(table, service.Requests.Select(static request =>
            ($"{request.Method} {request.Path}{request.Query}", request.Bearer, request.Prefer, request.ContentType, request.Body)));
        Assert.All(service.Requests, static request => Assert.Equal(StandInService.Key, request.ApiKey));
        Assert.Equal(first.Subject, third.Subject);
    }

    [Theory]
    [InlineData("zaur", Password)]
    [InlineData("zaur@aul.example", "tower")]
    [InlineData(Mail, Password)]
    public async Task Reasons_for_a_refused_sign_up_are_translated(string mail, string password)
    {
        await backend.SignUpAsync(Mail, Password, default);
        var answer = await backend.SignUpAsync(mail, password, default);
        Assert.Equal(AccountAuthenticationStatus.Failed, answer.Status);
        Assert.NotEqual(answer.Message, new TranslationCatalog(UiLocalization.Entries).Translate(answer.Message));
    }

    /// <summary>A player who had an account already waited for a mail that the service never sends.</summary>
    [Fact]
    public async Task Only_a_new_account_is_to_be_confirmed()
    {
        service.RequiresConfirmation = true;
        Assert.Equal(AccountAuthenticationStatus.ConfirmationRequired, (await backend.SignUpAsync(Mail, Password, default)).Status);
        var again = await backend.SignUpAsync(Mail, Password, default);
        Assert.Equal((AccountAuthenticationStatus.Failed, "User already registered"), (again.Status, again.Message));
    }

    [Theory]
    [InlineData("https://far.example", "key", true)]
    [InlineData("http://far.example", "key", false)]
    [InlineData("http://127.0.0.1:1", "key", true)]
    [InlineData("http://localhost:1/", "key", true)]
    [InlineData("ftp://127.0.0.1", "key", false)]
    [InlineData("far.example", "key", false)]
    [InlineData("https://far.example", "  ", false)]
    [InlineData("", "key", false)]
    public void Secrets_leave_this_machine_encrypted_or_not_at_all(string url, string key, bool configured) =>
        Assert.Equal(configured, new SupabaseHttpClient(url, key).IsConfigured);

    [Theory]
    [InlineData(400, """{"error_description":"Expired."}""", AccountAuthenticationStatus.Failed, "Expired.")]
    [InlineData(401, """{"error_description":" ","msg":"Unread"}""", AccountAuthenticationStatus.Failed,
        "Request failed; check your connection and try again.")]
    [InlineData(402, """{"msg":"Pay\n  first"}""", AccountAuthenticationStatus.TemporarilyUnavailable, "Pay first")]
    [InlineData(500, "<html>", AccountAuthenticationStatus.TemporarilyUnavailable, "Request failed; check your connection and try again.")]
    [InlineData(302, "", AccountAuthenticationStatus.TemporarilyUnavailable, "Request failed; check your connection and try again.")]
    [InlineData(200, """{"access_token":"a\r\nHost: b","refresh_token":"c"}""", AccountAuthenticationStatus.TemporarilyUnavailable,
        "Request failed; check your connection and try again.")]
    [InlineData(200, """{"ok":true}""", AccountAuthenticationStatus.TemporarilyUnavailable, "Request failed; check your connection and try again.")]
    [InlineData(200, "<html>", AccountAuthenticationStatus.TemporarilyUnavailable, "Request failed; check your connection and try again.")]
    [InlineData(200, """{"access_token":"new"}""", AccountAuthenticationStatus.SignedIn, "")]
    public async Task A_renewal_tells_a_refusal_from_a_bad_day(int status, string body, AccountAuthenticationStatus expected, string message)
    {
        service.Fault = _ => Task.FromResult<ServiceAnswer?>(new(status, body));
        var answer = await backend.RefreshAsync(new(PlayerId.Parse("aslan"), Mail, "old", "kept"), default);
        Assert.Equal((expected, message), (answer.Status, answer.Message));
        if (answer.Session is { } session) Assert.Equal(("new", "kept", Mail), (session.AccessToken, session.RefreshToken, session.Email));
    }

    [Fact]
    public async Task A_cancelled_request_throws_and_an_endless_or_missing_answer_fails()
    {
        TaskCompletionSource<ServiceAnswer?> never = new();
        service.Fault = _ => never.Task;
        using CancellationTokenSource patience = new(200);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(async () => await backend.SignInAsync(Mail, Password, patience.Token));

        service.Fault = static _ => Task.FromResult<ServiceAnswer?>(new(200, new(' ', 2 << 20)));
        Assert.Equal(AccountAuthenticationStatus.Failed, (await backend.SignInAsync(Mail, Password, default)).Status);
        service.Dispose();
        Assert.Equal(CommandResultCode.Unavailable, (await backend.DeleteOwnAccountAsync(new(PlayerId.Parse("a"), "", "b", "c"), default)).Code);
    }

    [Fact]
    public async Task The_log_names_the_reason_of_a_failed_request_but_not_the_player()
    {
        List<string> said = [];
        void Hear(LogLine line) => said.Add(line.Message);
        Log.Written += Hear;
        await backend.SignInAsync(Mail, Password, default);
        service.Dispose();
        await backend.PullProgressAsync(new(PlayerId.Parse("aslan"), Mail, "access", "refresh"), default);
        Game.Step();
        Log.Written -= Hear;
        Assert.Contains("POST /auth/v1/token was answered with 400.", said);
        Assert.Contains(said, static line => line.StartsWith("GET /rest/v1/player_progress had no answer: "));
        Assert.DoesNotContain(said, static line => line.Contains("aslan") || line.Contains(Mail) || line.Contains(Password));
    }

    /// <summary>If such an answer counted as an account without progress, the game would overwrite the progress that is stored there.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("<html>Sign in to the hotel's network</html>")]
    public async Task An_answer_that_isnt_the_services_tells_nothing_of_an_account(string body)
    {
        service.Fault = _ => Task.FromResult<ServiceAnswer?>(new(200, body));
        var read = await backend.PullProgressAsync(new(PlayerId.Parse("aslan"), Mail, "access", "refresh"), default);
        Assert.Equal((CloudProgressReadStatus.Failed, "Request failed; check your connection and try again."), (read.Status, read.Message));
        if (body == "{}") return;
        var made = await backend.SignUpAsync(Mail, Password, default);
        Assert.Equal((AccountAuthenticationStatus.Failed, "The account service returned an invalid session."), (made.Status, made.Message));
    }

    [Fact]
    public async Task Impossible_progress_from_the_account_is_dropped_or_refused()
    {
        AccountSession session = new(PlayerId.Parse("aslan"), Mail, "access", "refresh");
        Answer("""[{"data":{"metaPoints":1,"upgrades":null,"mapCompletedLevels":[{"key":"a","level":0},{"key":"b","level":101}]"""
            + ""","mapSelectedLevels":[{"key":"a","level":0}]}}]""");
        var read = (await backend.PullProgressAsync(session, default)).Snapshot!;
        Assert.Equal([new(CatalogId.Parse("a"), 0)], read.MapCompletedLevels);
        Assert.Equal((0, 0, false), (read.Upgrades.Count, read.MapSelectedLevels.Count, read.HasCampRewardClaims));
        Answer("""[{"data":null}]""");
        Assert.Equal(CloudProgressReadStatus.Missing, (await backend.PullProgressAsync(session, default)).Status);
        Answer("""[{"data":{"metaPoints":-1}}]""");
        await Assert.ThrowsAsync<ArgumentOutOfRangeException>(async () => await backend.PullProgressAsync(session, default));

        void Answer(string body) => service.Fault = _ => Task.FromResult<ServiceAnswer?>(new(200, body));
    }
}
