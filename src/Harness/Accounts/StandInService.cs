using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Harness.Accounts;

/// <summary>
/// Imitates the hosted online service on this machine: takes the same requests, gives the same answers, and keeps its data in memory or
/// in a file. Tests can make it answer late, wrongly or not at all.
/// </summary>
public sealed partial class StandInService : IDisposable
{
    /// <summary>Key that a game must send with each request. It protects nothing.</summary>
    public const string Key = "stand-in-key";

    private readonly HttpListener listener = new();
    private readonly Lock gate = new();
    private readonly Dictionary<string, Func<ServiceRequest, ServiceAnswer>> routes;
    private readonly List<ServiceRequest> requests = [];
    private readonly string? file;
    private readonly ServiceData data;
    private int unanswered;

    /// <param name="port">Port to listen at, or 0 for any free one.</param>
    /// <param name="file">File to keep the data in, or null to keep them in memory.</param>
    public StandInService(int port = 0, string? file = null)
    {
        this.file = file;
        data = file is not null && File.Exists(file) ? Json.Read<ServiceData>(File.ReadAllText(file)) ?? new() : new();
        // Writes the file at once, so that a path that can't be written fails here, and not later with each request.
        Store();
        routes = new()
        {
            ["POST /auth/v1/signup"] = SignUp,
            ["POST /auth/v1/token"] = Token,
            ["GET /rest/v1/player_progress"] = RequireAccount(ReadProgress),
            ["POST /rest/v1/player_progress"] = RequireAccount(StoreProgress),
            ["POST /rest/v1/rpc/delete_own_account"] = RequireAccount(DeleteAccount),
            ["POST /rest/v1/rpc/ranked_begin_pve"] = RequireAccount(BeginRun),
            ["POST /rest/v1/rpc/ranked_finish_pve"] = RequireAccount(FinishRun),
            ["POST /rest/v1/rpc/ranked_issue_ticket"] = RequireAccount(IssueTicket),
            ["POST /rest/v1/rpc/ranked_redeem_ticket"] = RequireServerKey(RedeemTicket),
            ["POST /rest/v1/rpc/ranked_begin_match"] = RequireServerKey(BeginMatch),
            ["POST /rest/v1/rpc/ranked_finish_match"] = RequireServerKey(FinishMatch),
            ["POST /functions/v1/leaderboard-result"] = Credit,
            ["POST /functions/v1/leaderboard-name"] = NameRows,
            ["GET /rest/v1/leaderboard"] = ReadBoard,
            ["POST /rest/v1/rpc/adopt_anonymous_player"] = RequireAccount(Adopt),
            ["POST /rest/v1/rpc/ranked_board"] = RankedBoard,
            ["POST /rest/v1/rpc/tayp_search"] = Search,
            ["POST /rest/v1/rpc/tayp_state"] = RequireAccount(State),
            ["POST /rest/v1/rpc/ranked_set_name"] = RequireAccount(SetName),
            ["POST /rest/v1/rpc/tayp_command"] = RequireAccount(Act),
        };
        Url = $"http://127.0.0.1:{(port > 0 ? port : FreePort())}";
        listener.Prefixes.Add(Url + "/");
        listener.Start();
        _ = ListenAsync();
    }

    public string Url { get; }

    /// <summary>Whether a request still waits for its answer.</summary>
    public bool IsBusy => Volatile.Read(ref unanswered) > 0;

    /// <summary>Called with each request before it is handled. An answer that this returns is sent in place of the real one.</summary>
    public Func<ServiceRequest, Task<ServiceAnswer?>>? Fault { get; set; }

    /// <summary>All requests so far, in the order in which they came.</summary>
    public IReadOnlyList<ServiceRequest> Requests
    {
        get
        {
            lock (gate) return [.. requests];
        }
    }

    /// <summary>Carries out a request and returns the real answer. A <see cref="Fault"/> can call this and still send something else.</summary>
    public ServiceAnswer Answer(ServiceRequest request)
    {
        lock (gate)
        {
            if (request.ApiKey is not (Key or ServerKey)) return ServiceAnswer.Refused(401, "This game isn't known here.");
            if (!routes.TryGetValue($"{request.Method} {request.Path}", out var route))
                return ServiceAnswer.Refused(404, "There is no such thing here.");
            if (request.Bearer is not (Key or ServerKey) && !sessions.ContainsKey(request.Bearer)) return ServiceAnswer.Unauthorized;
            try
            {
                var answer = route(request with { Account = sessions.GetValueOrDefault(request.Bearer) });
                if (request.Method != "GET") Store();
                return answer;
            }
            catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException or ArgumentException)
            {
                return ServiceAnswer.Refused(400, "That can't be understood.");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return ServiceAnswer.Refused(500, $"The data can't be saved: {error.Message}");
            }
        }
    }

    public void Dispose() => listener.Close();

    private void Store()
    {
        if (file is null) return;
        // On a full disk, the old file is deleted if it is overwritten.
        File.WriteAllText(file + ".new", Json.Write(data, pretty: true));
        File.Move(file + ".new", file, overwrite: true);
    }

    private static int FreePort()
    {
        using TcpListener probe = new(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private static Func<ServiceRequest, ServiceAnswer> RequireAccount(Func<ServiceRequest, Account, ServiceAnswer> answer) =>
        request => request.Account is { } account ? answer(request, account) : ServiceAnswer.Unauthorized;

    private async Task ListenAsync()
    {
        while (listener.IsListening)
        {
            try
            {
                _ = ServeAsync(await listener.GetContextAsync());
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    private async Task ServeAsync(HttpListenerContext context)
    {
        Interlocked.Increment(ref unanswered);
        try
        {
            var request = await ReadAsync(context.Request);
            lock (gate) requests.Add(request);
            var answer = (Fault is { } fault ? await fault(request) : null) ?? Answer(request);
            var body = Encoding.UTF8.GetBytes(answer.Body);
            context.Response.StatusCode = answer.Status;
            if (body.Length > 0)
            {
                context.Response.ContentType = "application/json";
                context.Response.ContentLength64 = body.Length;
                await context.Response.OutputStream.WriteAsync(body);
            }
            context.Response.Close();
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or IOException)
        {
            // The client has closed the connection.
        }
        finally
        {
            Interlocked.Decrement(ref unanswered);
        }
    }

    private static async Task<ServiceRequest> ReadAsync(HttpListenerRequest httpRequest)
    {
        using StreamReader reader = new(httpRequest.InputStream, Encoding.UTF8);
        return new(
            httpRequest.HttpMethod, httpRequest.Url!.AbsolutePath, httpRequest.Url.Query, httpRequest.Headers["apikey"] ?? "",
            (httpRequest.Headers["Authorization"] ?? "").Replace("Bearer ", ""), httpRequest.Headers["Prefer"], httpRequest.ContentType,
            await reader.ReadToEndAsync());
    }
}
