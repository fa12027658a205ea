using System.Globalization;

namespace Application;

/// <summary>
/// The options with which a program was started. A wrong one is never passed over, or it would run and do what nobody wanted.
/// </summary>
public sealed class LaunchOptions(IReadOnlyList<string> words)
{
    private const int HighestPort = 65535;

    public bool Has(string option) => words.Contains(option);

    /// <summary>What follows an option; null where it isn't given.</summary>
    /// <exception cref="ArgumentException">Nothing follows it. Whoever asks for numbers hears in the same way that they are wrong.</exception>
    public string? After(string option) => !Has(option) ? null : Next(option) ?? throw new ArgumentException($"{option} needs a value.");

    /// <summary>The word that follows an option that can also stand alone.</summary>
    public string? Next(string option) => words.SkipWhile(word => word != option).Skip(1).FirstOrDefault();

    /// <summary>What a word says after this beginning, such as "--folder="; null where none begins so.</summary>
    public string? Behind(string beginning) =>
        words.FirstOrDefault(word => word.StartsWith(beginning, StringComparison.Ordinal))?[beginning.Length..];

    public int Number(string option, int usual, int least, int most)
    {
        if (After(option) is not { } given) return usual;
        return int.TryParse(given, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number >= least && number <= most
            ? number
            : throw new ArgumentException($"{option} must be between {least} and {most}, not \"{given}\".");
    }

    /// <param name="row">How many ports in a row begin there.</param>
    public int Port(string option, int usual, int row = 1) => Number(option, usual, 1, HighestPort - row + 1);
}
