using System.Globalization;
using System.Text;

namespace Battlefield.Campaign.Story;

/// <summary>The narrator's text on one topic. Title and body may contain {levels}, {threshold} and {seconds}.</summary>
public sealed class NarrativeLine
{
    public NarrativeLine(NarrativeBeat beat, string title, string body)
    {
        ValidateText(title);
        ValidateText(body);
        (Beat, Title, Body) = (beat, title, body);
    }

    public NarrativeBeat Beat { get; }

    public string Title { get; }

    public string Body { get; }

    public static void ValidateText(string text)
    {
        if (string.IsNullOrWhiteSpace(text)) throw new ArgumentException("Narrative text cannot be empty.");
        if (Fill(text, "", "", "").IndexOfAny(['{', '}']) >= 0) throw new ArgumentException($"Unknown narrative placeholder in: {text}");
    }

    /// <summary>Returns the line with the battle's numbers filled in.</summary>
    public NarrativeLine Resolve(in CampaignNarrativeSnapshot facts) => new(Beat, Format(Title, facts), Format(Body, facts));

    public static string Format(string text, in CampaignNarrativeSnapshot facts) =>
        text.Contains('{') ? Fill(text, Written(facts.FlankLevels), Written(facts.FlankRequired), Written(Math.Max(0, facts.FlankSeconds))) : text;

    private static string Written(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static string Fill(string text, string levels, string threshold, string seconds) =>
        text.Replace("{levels}", levels).Replace("{threshold}", threshold).Replace("{seconds}", seconds);
}

/// <summary>Topics of the narrator. Each village has its own text on the first two, and shares all others.</summary>
public enum NarrativeBeat
{
    Arrival = 0,
    MapTactic = 1,
    VillageDanger = 2,
    VillageHit = 3,
    FlankMobilizing = 4,
    FlankActive = 5,
    FlankSecured = 6,
    FlankNear = 7,
    FlankDormant = 8,
    Boss = 9,
    TowerLost = 10,
    FirstRaid = 11,
    BreathingRoom = 12,
    CampCaptured = 13,
    TowerUpgraded = 14,
    ArchersPosted = 15,
    TowerBuilt = 16,
    TroopsOnRoad = 17,
    RaiseTower = 18,
    SelectTower = 19,
    Garrison = 20,
    Upgrade = 21,
}

/// <summary>A text of the narrator that is on show.</summary>
/// <param name="persistent">Whether the text stays as long as its cause lasts, and may come again.</param>
public sealed class NarrativeCue(NarrativeLine line, int priority, bool persistent)
{
    /// <summary>Priority from which on a text is urgent.</summary>
    private const int UrgentFrom = 70;

    public NarrativeBeat Beat => line.Beat;

    /// <summary>The topic's name in lower case, with hyphens between the words.</summary>
    public string Id { get; } = Hyphenate($"{line.Beat}");

    public string Title => line.Title;

    public string Body => line.Body;

    public int Priority => priority;

    public bool Persistent => persistent;

    public bool Urgent => priority >= UrgentFrom;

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
