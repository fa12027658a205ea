namespace Roguelike.Developer;

/// <summary>Suggests known words for a misspelt one.</summary>
public static class Spelling
{
    private const int Named = 3;

    /// <summary>Returns a sentence with the known words that are nearest to the given one.</summary>
    public static string Near(string word, IEnumerable<string> known) =>
        $"Nearest: {string.Join(", ", known.OrderBy(other => Distance(word.ToLowerInvariant(), other.ToLowerInvariant())).Take(Named))}.";

    /// <summary>Returns how many letters must be changed, added or removed to turn one word into the other.</summary>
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
