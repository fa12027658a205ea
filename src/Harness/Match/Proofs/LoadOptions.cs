using Application;

namespace Harness.Match.Proofs;

/// <summary>How much to load a server, and for how long.</summary>
/// <param name="Report">File for the results, or empty for none.</param>
/// <param name="IsSustained">Whether warriors can't die.</param>
internal sealed record LoadOptions(int UnitsPerPlayer, int Seconds, string Report, bool IsSustained, bool IsProfiled)
{
    /// <exception cref="ArgumentException">A number is wrong.</exception>
    public static LoadOptions Parse(LaunchOptions told)
    {
        var report = told.After("-loadReport") ?? "Logs/pvp-load.json";
        try
        {
            return new(
                told.Number("-loadUnitsPerPlayer", 25, 1, 100), told.Number("-loadSeconds", 30, 5, 300), report,
                told.Has("-loadSustained"), told.Has("-loadProfile"));
        }
        catch (ArgumentException fault)
        {
            throw new ArgumentException($"{fault.Message} Use 1–100 units/player and 5–300 seconds.");
        }
    }
}
