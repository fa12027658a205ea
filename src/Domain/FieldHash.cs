namespace Domain;

/// <summary>How value types join the hashes of their fields, in the order in which the fields are declared.</summary>
internal static class FieldHash
{
    public static int Of(params ReadOnlySpan<int> fields)
    {
        var hash = 0;
        foreach (var field in fields) hash = hash * 397 ^ field;
        return hash;
    }
}
