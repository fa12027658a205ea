namespace Battlefield.Campaign.Story;

/// <summary>The narrator's texts for a single village.</summary>
/// <param name="guideConstruction">Whether he also teaches here how to build, man and upgrade towers.</param>
public sealed class NarrativeChapter(
    bool guideConstruction, string title, string arrival, string tactic, string tacticTitle = "WORD FROM THE WATCH")
{
    public bool GuideConstruction { get; } = guideConstruction;

    public NarrativeLine Arrival { get; } = new(NarrativeBeat.Arrival, title, arrival);

    public NarrativeLine Tactic { get; } = new(NarrativeBeat.MapTactic, tacticTitle, tactic);

    /// <summary>Texts that replace the shared ones in this village.</summary>
    public IReadOnlyList<NarrativeLine> Replacements { get; init; } = [];
}
