using System.Text.Json;

namespace Varrow.Accounts;

/// <summary>An answer of the service. Status 0 means that none came.</summary>
public readonly record struct SupabaseHttpResponse(long Status, string Body)
{
    private const int LongestMessage = 300;

    public bool IsSuccess => Status is >= 200 and < 300;

    /// <summary>Returns the answer as a record; null when it is empty.</summary>
    /// <exception cref="JsonException">The answer isn't such a record.</exception>
    public T? Read<T>()
        where T : class => Body.Length == 0 ? null : Json.Read<T>(Body);

    /// <summary>Returns the service's own error message, or the given one if the service sent nothing that a player could read.</summary>
    public string ErrorOr(string fallback)
    {
        try
        {
            var error = Read<ErrorDto>();
            var message = error?.error_description ?? error?.msg ?? error?.message ?? error?.error;
            return string.IsNullOrWhiteSpace(message) ? fallback : Shorten(message);
        }
        catch (JsonException)
        {
            return fallback;
        }
    }

    /// <summary>Returns the message as one line that fits into a panel.</summary>
    private static string Shorten(string message)
    {
        var line = string.Join(' ', message.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        return line.Length > LongestMessage ? line[..LongestMessage] : line;
    }

    private sealed class ErrorDto
    {
        public string? error_description { get; set; }

        public string? msg { get; set; }

        public string? message { get; set; }

        public string? error { get; set; }
    }
}
