using System.Text;

namespace Battlefield.Campaign.Story;

/// <summary>A line on show.</summary>
/// <param name="persistent">It stays while what it tells of lasts, and may come again.</param>
public sealed class NarrativeCue(NarrativeLine line, int priority, bool persistent)
{
    private const int LeastUrgent = 70;

    public NarrativeBeat Beat => line.Beat;

    /// <summary>The beat's name in small words with hyphens between them.</summary>
    public string Id { get; } = Hyphenate($"{line.Beat}");

    public string Title => line.Title;

    public string Body => line.Body;

    public int Priority => priority;

    public bool Persistent => persistent;

    public bool Urgent => priority >= LeastUrgent;

    private static string Hyphenate(string name)
    {
        StringBuilder id = new();
        foreach (var letter in name)
        {
            if (char.IsUpper(letter) && id.Length > 0) id.Append('-');
            id.Append(char.ToLowerInvariant(letter));
        }
        return id.ToString();
    }
}
