using System.Globalization;

namespace Battlefield.Campaign.Story;

/// <summary>What the narrator says to one beat. Both texts may name {levels}, {threshold} and {seconds}.</summary>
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

    /// <summary>The same line with the battle's numbers in it.</summary>
    public NarrativeLine Resolve(in CampaignNarrativeSnapshot facts) => new(Beat, Format(Title, facts), Format(Body, facts));

    public static string Format(string text, in CampaignNarrativeSnapshot facts) =>
        text.Contains('{') ? Fill(text, Written(facts.FlankLevels), Written(facts.FlankRequired), Written(Math.Max(0, facts.FlankSeconds))) : text;

    private static string Written(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static string Fill(string text, string levels, string threshold, string seconds) =>
        text.Replace("{levels}", levels).Replace("{threshold}", threshold).Replace("{seconds}", seconds);
}
