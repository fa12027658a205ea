using System.Globalization;

namespace Application;

/// <summary>
/// The options with which a program was started. A wrong value throws, since the program would otherwise run and do something unwanted.
/// </summary>
public sealed class LaunchOptions(IReadOnlyList<string> arguments)
{
    private const int HighestPort = 65535;

    public bool Has(string option) => arguments.Contains(option);

    /// <summary>Returns the value that follows an option, or null where the option isn't given.</summary>
    /// <exception cref="ArgumentException">
    /// The option is given without a value. <see cref="Number"/> and <see cref="Port"/> also throw this for a number that is out of
    /// range.
    /// </exception>
    public string? After(string option) => !Has(option) ? null : Next(option) ?? throw new ArgumentException($"{option} needs a value.");

    /// <summary>Returns the word that follows an option that can also stand alone, or null.</summary>
    public string? Next(string option) => arguments.SkipWhile(word => word != option).Skip(1).FirstOrDefault();

    /// <summary>Returns the rest of the word that has this beginning, such as "--folder="; null where none has it.</summary>
    public string? ValueAfter(string beginning) =>
        arguments.FirstOrDefault(word => word.StartsWith(beginning, StringComparison.Ordinal))?[beginning.Length..];

    /// <summary>Returns the number that follows an option, or the fallback where the option isn't given.</summary>
    public int Number(string option, int fallback, int least, int most)
    {
        if (After(option) is not { } given) return fallback;
        return int.TryParse(given, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number >= least && number <= most
            ? number
            : throw new ArgumentException($"{option} must be between {least} and {most}, not \"{given}\".");
    }

    /// <summary>Returns the port that follows an option, or the fallback where the option isn't given.</summary>
    /// <param name="portCount">Number of consecutive ports that are needed, counted from this one.</param>
    public int Port(string option, int fallback, int portCount = 1) => Number(option, fallback, 1, HighestPort - portCount + 1);
}
