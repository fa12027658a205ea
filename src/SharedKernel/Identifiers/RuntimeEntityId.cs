using System.Globalization;

namespace SharedKernel.Identifiers;

/// <summary>Identifies an entity that exists only while a match runs. Numbers start at one.</summary>
public readonly record struct RuntimeEntityId
{
    public RuntimeEntityId(ulong value)
    {
        if (value == 0) throw new ArgumentOutOfRangeException(nameof(value), "Runtime entity IDs start at one.");
        Value = value;
    }

    public ulong Value { get; }

    public bool IsEmpty => Value == 0;

    public static RuntimeEntityId Parse(string? value) =>
        TryParse(value, out var id) ? id : throw new FormatException("RuntimeEntityId must be a positive unsigned integer.");

    public static bool TryParse(string? value, out RuntimeEntityId id)
    {
        // The library's own parser lets null characters pass at the end of a number.
        var digitsOnly = !value.AsSpan().ContainsAnyExceptInRange('0', '9');
        id = digitsOnly && ulong.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
            ? new(number)
            : default;
        return !id.IsEmpty;
    }

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
