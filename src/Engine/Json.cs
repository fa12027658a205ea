using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>Plain records as text. Names start small; what a text doesn't know keeps its default.</summary>
public static class Json
{
    private static readonly JsonSerializerOptions Compact = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase, IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private static readonly JsonSerializerOptions Pretty = new(Compact) { WriteIndented = true };

    public static string Write<T>(T record, bool pretty = false) => JsonSerializer.Serialize(record, pretty ? Pretty : Compact);

    /// <exception cref="JsonException">The text is none of that kind.</exception>
    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Compact);
}
