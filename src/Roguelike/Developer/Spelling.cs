namespace Roguelike.Developer;

/// <summary>Suggests known words for a misspelt one.</summary>
public static class Spelling
{
    /// <summary>Number of words that are suggested.</summary>
    private const int Suggestions = 3;

    /// <summary>Returns a sentence with the known words that are nearest to the given one.</summary>
    public static string Near(string word, IEnumerable<string> known) =>
        $"Nearest: {string.Join(", ", known.OrderBy(other => Distance(word.ToLowerInvariant(), other.ToLowerInvariant())).Take(Suggestions))}.";

    /// <summary>Returns how many letters must be changed, added or removed to turn one word into the other.</summary>
    internal static int Distance(string word, string other)
    {
        // After each round, costs[j] is the distance from the word's first i letters to the other's first j.
        var costs = Enumerable.Range(0, other.Length + 1).ToArray();
        for (var i = 1; i <= word.Length; i++)
        {
            var diagonal = costs[0];
            costs[0] = i;
            for (var j = 1; j <= other.Length; j++)
            {
                var replaced = diagonal + (word[i - 1] == other[j - 1] ? 0 : 1);
                (diagonal, costs[j]) = (costs[j], Math.Min(Math.Min(costs[j], costs[j - 1]) + 1, replaced));
            }
        }
        return costs[^1];
    }
}
