using System.Text.Json;
using System.Text.Json.Nodes;

namespace Harness.Accounts;

/// <summary>A request to the stand-in, with all that the real service would check.</summary>
public sealed record ServiceRequest(
    string Method, string Path, string Query, string ApiKey, string Bearer, string? Prefer, string? ContentType, string Body)
{
    private JsonObject? fields;

    /// <summary>Account whose access token came with the request, or null if only the game's own key came.</summary>
    internal Account? Account { get; init; }

    private JsonObject Fields => fields ??= JsonNode.Parse(Body.Length == 0 ? "{}" : Body)?.AsObject() ?? throw new JsonException("No record.");

    /// <summary>Returns the value that the query demands of a column, or null if it demands none.</summary>
    internal string? QueryValue(string column) => Query.TrimStart('?').Split('&')
        .FirstOrDefault(part => part.StartsWith(column + "=eq.", StringComparison.Ordinal))?[(column.Length + 4)..] is { } value
        ? Uri.UnescapeDataString(value)
        : null;

    internal string Text(string field) => (string?)Fields[field] ?? "";

    internal bool Flag(string field) => (bool?)Fields[field] ?? false;

    internal int Number(string field) => (int?)Fields[field] ?? 0;

    internal JsonNode Part(string field) => Fields[field] ?? throw new JsonException($"No {field}.");
}
