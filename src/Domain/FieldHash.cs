namespace Domain;

/// <summary>
/// Combines the hashes of a value type's fields, in the order in which they are declared. Used instead of the hash that the compiler
/// generates for records, so that the formula is the same for all value types, whatever the compiler.
/// </summary>
internal static class FieldHash
{
    public static int Of(params ReadOnlySpan<int> fields)
    {
        var hash = 0;
        foreach (var field in fields) hash = hash * 397 ^ field;
        return hash;
    }
}
