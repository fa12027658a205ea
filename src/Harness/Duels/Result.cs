using System.Globalization;

namespace Harness.Duels;

/// <summary>How a match went, as a row of cells.</summary>
/// <param name="Winner">First place of the side that won, or -1 if the time ran out.</param>
/// <param name="LeadChanges">How often another side took the lead.</param>
/// <param name="Known">Seconds before the end for which the leading side was worth at least 1.5 times the second one.</param>
/// <param name="MaxFighters">Most fighters at a time.</param>
/// <param name="FirstFire">Second at which the first house burnt.</param>
/// <param name="FirstFall">Second at which the first village fell.</param>
internal readonly record struct Result(
    string Arena, string[] Plans, int Seed, int Winner, double Seconds, int LeadChanges, double Known, int MaxFighters, double FirstFire,
    double FirstFall)
{
    public override string ToString() => string.Join(
        '\t', Arena, string.Join('|', Plans), Seed, Winner, Whole(Seconds), LeadChanges, Whole(Known), MaxFighters, Whole(FirstFire),
        Whole(FirstFall));

    public static Result Parse(string row)
    {
        var cells = row.Split('\t');
        return new(
            cells[0], cells[1].Split('|'), int.Parse(cells[2]), int.Parse(cells[3]), double.Parse(cells[4], CultureInfo.InvariantCulture),
            int.Parse(cells[5]), double.Parse(cells[6], CultureInfo.InvariantCulture), int.Parse(cells[7]),
            double.Parse(cells[8], CultureInfo.InvariantCulture), double.Parse(cells[9], CultureInfo.InvariantCulture));
    }

    private static string Whole(double value) => value.ToString("F0", CultureInfo.InvariantCulture);
}
