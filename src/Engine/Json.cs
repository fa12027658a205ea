using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Engine;

/// <summary>
/// Reads and writes plain records as JSON: every member that can be read back, in the order of the class, in camel case. Null is never
/// written, and a member that the text omits or sets to null keeps the value of a new record.
/// </summary>
public static class Json
{
    private static readonly JsonSerializerOptions
        Reading = Options(static (property, isRecord) => FillIn(property, isRecord)),
        Compact = Options(static (property, _) => ReplaceNull(property));

    private static readonly JsonSerializerOptions Pretty = new(Compact) { WriteIndented = true };

    public static string Write<T>(T record, bool pretty = false) => JsonSerializer.Serialize(record, pretty ? Pretty : Compact);

    /// <summary>Reads a record; null when the text is "null". A bare list is taken for the record's "items".</summary>
    /// <exception cref="JsonException">The text is malformed or describes something else.</exception>
    public static T? Read<T>(string text)
    {
        var bare = text.AsSpan().TrimStart().StartsWith("[") && !typeof(T).IsAssignableTo(typeof(IEnumerable));
        return JsonSerializer.Deserialize<T>(bare ? $$"""{"items":{{text}}}""" : text, Reading);
    }

    private static JsonSerializerOptions Options(Action<JsonPropertyInfo, bool> shape) => new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase, IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals, Converters = { new PlainText() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { type => ShapeRecord(type, shape) } },
    };

    private static void ShapeRecord(JsonTypeInfo type, Action<JsonPropertyInfo, bool> shape)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        for (var i = type.Properties.Count - 1; i >= 0; i--)
        {
            var property = type.Properties[i];
            var valueType = property.PropertyType;
            var isList = valueType != typeof(string) && valueType.IsAssignableTo(typeof(IEnumerable));
            var isRecord = valueType.IsClass && valueType != typeof(string) && !isList;
            if (isList || isRecord || property.Set is not null) shape(property, isRecord);
            // A computed property isn't part of the record.
            else type.Properties.RemoveAt(i);
        }
    }

    /// <summary>Reads values into the objects that a new record already holds, and skips null.</summary>
    private static void FillIn(JsonPropertyInfo property, bool isRecord)
    {
        if (isRecord || property.Set is null && !property.PropertyType.IsArray)
            property.ObjectCreationHandling = JsonObjectCreationHandling.Populate;
        if (property.Set is not { } set || property.PropertyType.IsValueType) return;
        property.Set = (record, value) =>
        {
            if (value is not null) set(record, value);
        };
    }

    private static void ReplaceNull(JsonPropertyInfo property)
    {
        var valueType = property.PropertyType;
        if (valueType.IsClass && valueType != typeof(string) && property.Get is { } get) property.Get = record => get(record) ?? MakeEmpty(valueType);
    }

    private static object? MakeEmpty(Type type) =>
        type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
        : type.GetConstructor(Type.EmptyTypes) is { IsAbstract: false } && !type.IsAbstract ? Activator.CreateInstance(type)
        : null;

    private sealed class PlainText : JsonConverter<string>
    {
        public override bool HandleNull => true;

        public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString();

        public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value ?? "");

        public override string ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.GetString()!;

        public override void WriteAsPropertyName(Utf8JsonWriter writer, string value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value);
    }
}
