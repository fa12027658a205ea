using System.Text;

namespace Varrow.Accounts;

/// <summary>
/// Sends all requests to the hosted service. They carry tokens and passwords, so only this machine is asked without encryption, and
/// redirects aren't followed. The time and the size of an answer are limited.
/// </summary>
public sealed class SupabaseHttpClient(string? baseUrl, string? anonymousKey)
{
    private const int LargestAnswer = 1 << 20;

    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(20);
    private static readonly Lazy<HttpClient>
        RemoteClient = new(static () => CreateClient(usesProxy: true)),
        LoopbackClient = new(static () => CreateClient(usesProxy: false));

    private readonly string baseUrl = (baseUrl ?? "").TrimEnd('/'), anonymousKey = (anonymousKey ?? "").Trim();

    public bool IsConfigured =>
        anonymousKey.Length > 0 && Uri.TryCreate(baseUrl, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    /// <summary>Sends a request and returns any answer as it came. Without an answer the status is 0.</summary>
    /// <param name="path">Begins with a slash; values in it are escaped.</param>
    /// <param name="bearerToken">Identifies the player. Without it, the game itself asks.</param>
    /// <exception cref="OperationCanceledException">The caller has cancelled the request.</exception>
    public async ValueTask<SupabaseHttpResponse> SendAsync(
        string method, string path, string? json, string? bearerToken, string? prefer, CancellationToken cancellationToken)
    {
        if (!IsConfigured) return new(0, "Supabase services are not configured.");
        // The first request does much work before it first waits. On another thread, that doesn't delay a frame.
        var answer = await Task.Run(() => SendCoreAsync(method, path, json, bearerToken, prefer, cancellationToken), CancellationToken.None);
        cancellationToken.ThrowIfCancellationRequested();
        return answer;
    }

    private static HttpClient CreateClient(bool usesProxy) =>
        new(new SocketsHttpHandler
        {
            AllowAutoRedirect = false, UseCookies = false, UseProxy = usesProxy, PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        })
        {
            Timeout = AnswerTimeout, MaxResponseContentBufferSize = LargestAnswer,
        };

    private async Task<SupabaseHttpResponse> SendCoreAsync(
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
        // Logged here, since callers only report that something failed. The part after the question mark may name a player, so it is
        // left out.
        var requestName = $"{method} {path.Split('?')[0]}";
        try
        {
            using var answer = await (request.RequestUri!.IsLoopback ? LoopbackClient : RemoteClient).Value.SendAsync(request, cancellationToken);
            if (!answer.IsSuccessStatusCode) Log.Info($"{requestName} was answered with {(int)answer.StatusCode}.");
            return new((long)answer.StatusCode, Encoding.UTF8.GetString(await answer.Content.ReadAsByteArrayAsync(cancellationToken)));
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException)
        {
            if (!cancellationToken.IsCancellationRequested)
                Log.Info($"{requestName} had no answer: {(error is HttpRequestException ? error.GetBaseException() : error).Message}");
            return new(0, "");
        }
    }
}
