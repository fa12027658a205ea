using System.Diagnostics.CodeAnalysis;

namespace SharedKernel.Identifiers;

/// <summary>Decides which text may serve as an identifier: something visible, with no white space at either end.</summary>
public static class IdentifierRules
{
    public static bool IsValid([NotNullWhen(true)] string? value) =>
        !string.IsNullOrEmpty(value) && !char.IsWhiteSpace(value[0]) && !char.IsWhiteSpace(value[^1]);

    /// <summary>Returns the text itself, or throws a format error that names the identifier it was meant for.</summary>
    public static string Require(string? value, string identifierName) =>
        IsValid(value)
            ? value
            : throw new FormatException($"{identifierName} cannot be empty, whitespace, or padded with whitespace.");
}
