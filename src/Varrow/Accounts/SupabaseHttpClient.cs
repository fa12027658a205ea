using System.Text;

namespace Varrow.Accounts;

/// <summary>
/// The one way to the hosted service. Tokens and passwords go through it, so it speaks in the clear to this machine only, follows
/// nobody elsewhere, and neither waits for ever nor takes in whatever is sent.
/// </summary>
public sealed class SupabaseHttpClient(string? baseUrl, string? anonymousKey)
{
    private const int LargestAnswer = 1 << 20;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);
    private static readonly Lazy<HttpClient> Far = new(static () => Make(usesProxy: true)), Near = new(static () => Make(usesProxy: false));

    private readonly string baseUrl = (baseUrl ?? "").TrimEnd('/'), anonymousKey = (anonymousKey ?? "").Trim();

    public bool IsConfigured =>
        anonymousKey.Length > 0 && Uri.TryCreate(baseUrl, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    /// <summary>Any answer is handed back as it came; without one the status is nought.</summary>
    /// <param name="path">Begins with a slash; values in it are escaped.</param>
    /// <param name="bearerToken">Proves who asks. Without it the game itself does.</param>
    /// <exception cref="OperationCanceledException">The caller gave up.</exception>
    public async ValueTask<SupabaseHttpResponse> SendAsync(
        string method, string path, string? json, string? bearerToken, string? prefer, CancellationToken cancellationToken)
    {
        if (!IsConfigured) return new(0, "Supabase services are not configured.");
        // The first request sets up a good deal before it first waits, which no frame should pay for.
        var answer = await Task.Run(() => AskAsync(method, path, json, bearerToken, prefer, cancellationToken), CancellationToken.None);
        cancellationToken.ThrowIfCancellationRequested();
        return answer;
    }

    private static HttpClient Make(bool usesProxy) =>
        new(new SocketsHttpHandler
        {
            AllowAutoRedirect = false, UseCookies = false, UseProxy = usesProxy, PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        })
        {
            Timeout = Patience, MaxResponseContentBufferSize = LargestAnswer,
        };

    private async Task<SupabaseHttpResponse> AskAsync(
        string method, string path, string? json, string? bearerToken, string? prefer, CancellationToken cancellationToken)
    {
        using HttpRequestMessage request = new(new(method), baseUrl + path);
        if (json is not null)
        {
            request.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(json));
            request.Content.Headers.ContentType = new("application/json");
        }
        request.Headers.Add("apikey", anonymousKey);
        request.Headers.Authorization = new("Bearer", string.IsNullOrWhiteSpace(bearerToken) ? anonymousKey : bearerToken);
        if (!string.IsNullOrEmpty(prefer)) request.Headers.Add("Prefer", prefer);
        // Callers only tell that something failed. What stands behind the question mark may name a player.
        var asked = $"{method} {path.Split('?')[0]}";
        try
        {
            using var answer = await (request.RequestUri!.IsLoopback ? Near : Far).Value.SendAsync(request, cancellationToken);
            if (!answer.IsSuccessStatusCode) Log.Info($"{asked} was answered with {(int)answer.StatusCode}.");
            return new((long)answer.StatusCode, Encoding.UTF8.GetString(await answer.Content.ReadAsByteArrayAsync(cancellationToken)));
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException)
        {
            if (!cancellationToken.IsCancellationRequested)
                Log.Info($"{asked} had no answer: {(error is HttpRequestException ? error.GetBaseException() : error).Message}");
            return new(0, "");
        }
    }
}
