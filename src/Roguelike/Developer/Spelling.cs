namespace Roguelike.Developer;

/// <summary>Finds what somebody who slipped most likely meant.</summary>
public static class Spelling
{
    private const int Named = 3;

    /// <summary>A sentence that names the known words nearest to the given one.</summary>
    public static string Near(string word, IEnumerable<string> known) =>
        $"Nearest: {string.Join(", ", known.OrderBy(other => Distance(word.ToLowerInvariant(), other.ToLowerInvariant())).Take(Named))}.";

    /// <summary>How many letters must change, come or go to make one word of the other.</summary>
    internal static int Distance(string from, string to)
    {
        var row = Enumerable.Range(0, to.Length + 1).ToArray();
        for (var i = 1; i <= from.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var k = 1; k <= to.Length; k++)
                (diagonal, row[k]) = (row[k], Math.Min(Math.Min(row[k], row[k - 1]) + 1, diagonal + (from[i - 1] == to[k - 1] ? 0 : 1)));
        }
        return row[^1];
    }
}
