using System.Text.Json;
using System.Text.Json.Nodes;

namespace Harness.Accounts;

/// <summary>What somebody asked of the stand-in, with all that the real service would look at.</summary>
public sealed record ServiceRequest(
    string Method, string Path, string Query, string ApiKey, string Bearer, string? Prefer, string? ContentType, string Body)
{
    private JsonObject? fields;

    /// <summary>Whose access token came with it; null where only the game's own key did.</summary>
    internal Account? Account { get; init; }

    private JsonObject Fields => fields ??= JsonNode.Parse(Body.Length == 0 ? "{}" : Body)?.AsObject() ?? throw new JsonException("No record.");

    /// <summary>The value that a column must have by the request's query, or null.</summary>
    internal string? Wanted(string column) => Query.TrimStart('?').Split('&')
        .FirstOrDefault(part => part.StartsWith(column + "=eq.", StringComparison.Ordinal))?[(column.Length + 4)..] is { } value
        ? Uri.UnescapeDataString(value)
        : null;

    internal string Text(string field) => (string?)Fields[field] ?? "";

    internal bool Flag(string field) => (bool?)Fields[field] ?? false;

    internal int Number(string field) => (int?)Fields[field] ?? 0;

    internal JsonNode? Part(string field) => Fields[field];
}
