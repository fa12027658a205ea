using System.Text.Json;

namespace Varrow.Accounts;

/// <summary>What the service answered. A status of nought means that no answer came.</summary>
public readonly record struct SupabaseHttpResponse(long Status, string Body)
{
    private const int LongestMessage = 300;

    public bool IsSuccess => Status is >= 200 and < 300;

    /// <summary>The answer as a record; null when it says nothing.</summary>
    /// <exception cref="JsonException">It is something else.</exception>
    public T? Read<T>()
        where T : class => Body.Length == 0 ? null : Json.Read<T>(Body);

    /// <summary>What the service says went wrong, or the game's own words where it says nothing that a player could read.</summary>
    public string ErrorOr(string otherwise)
    {
        try
        {
            var error = Read<ErrorDto>();
            var said = error?.error_description ?? error?.msg ?? error?.message ?? error?.error;
            return string.IsNullOrWhiteSpace(said) ? otherwise : Shorten(said);
        }
        catch (JsonException)
        {
            return otherwise;
        }
    }

    /// <summary>One line that fits a panel, whatever was sent.</summary>
    private static string Shorten(string said)
    {
        var line = string.Join(' ', said.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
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
