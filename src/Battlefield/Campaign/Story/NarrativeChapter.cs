namespace Battlefield.Campaign.Story;

/// <summary>What the narrator says of one village only.</summary>
/// <param name="guideConstruction">Whether he teaches here how towers are raised, manned and made higher.</param>
public sealed class NarrativeChapter(
    bool guideConstruction, string title, string arrival, string tactic, string tacticTitle = "WORD FROM THE WATCH")
{
    public bool GuideConstruction { get; } = guideConstruction;

    public NarrativeLine Arrival { get; } = new(NarrativeBeat.Arrival, title, arrival);

    public NarrativeLine Tactic { get; } = new(NarrativeBeat.MapTactic, tacticTitle, tactic);

    /// <summary>What he says here in place of what he says everywhere.</summary>
    public IReadOnlyList<NarrativeLine> Instead { get; init; } = [];
}
