using System.Globalization;

namespace Application;

/// <summary>The options with which a program was started.</summary>
public sealed class LaunchOptions(IReadOnlyList<string> arguments)
{
    public const int HighestPort = 65535;

    public bool Has(string option) => arguments.Contains(option);

    /// <summary>Returns the value that follows an option, or null where the option isn't given.</summary>
    /// <exception cref="ArgumentException">The option is given without a value.</exception>
    public string? After(string option) => !Has(option) ? null : Next(option) ?? throw new ArgumentException($"{option} requires a value.");

    /// <summary>Returns the word that follows an option that can also stand alone, or null.</summary>
    public string? Next(string option) => arguments.SkipWhile(word => word != option).Skip(1).FirstOrDefault();

    /// <summary>Returns the rest of the word that has this beginning, such as "--folder="; null where none has it.</summary>
    public string? ValueAfter(string beginning) =>
        arguments.FirstOrDefault(word => word.StartsWith(beginning, StringComparison.Ordinal))?[beginning.Length..];

    /// <summary>Returns the number that follows an option, or the fallback where the option isn't given.</summary>
    /// <exception cref="ArgumentException">The option is given without a number from the range.</exception>
    public int Number(string option, int fallback, int least, int most) =>
        !Has(option) ? fallback
        : FirstNumber(option, least, most) ?? throw new ArgumentException($"{option.TrimStart('-')} must be between {least} and {most}.");

    /// <summary>Returns the first number from a range that follows an option, or null. Other values are ignored.</summary>
    /// <param name="least">Lowest number that counts; 0 or more.</param>
    public int? FirstNumber(string option, int least, int most = int.MaxValue)
    {
        for (var i = 1; i < arguments.Count; i++)
            if (arguments[i - 1] == option && int.TryParse(arguments[i], NumberStyles.None, CultureInfo.InvariantCulture, out var number)
                && number >= least && number <= most)
                return number;
        return null;
    }

    /// <summary>Returns the first port that follows an option, or the fallback where there is none.</summary>
    public int Port(string option, int fallback) => FirstNumber(option, 1, HighestPort) ?? fallback;
}
