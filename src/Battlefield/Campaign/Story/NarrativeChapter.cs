namespace Battlefield.Campaign.Story;

/// <summary>What the narrator says of one village only.</summary>
public sealed class NarrativeChapter
{
    /// <param name="guideConstruction">Whether he teaches here how towers are raised, manned and made higher.</param>
    public NarrativeChapter(
        string scene, bool guideConstruction, string title, string arrival, string tactic, string tacticTitle = "WORD FROM THE WATCH")
    {
        if (string.IsNullOrWhiteSpace(scene)) throw new ArgumentException("A narrative chapter needs a scene identity.");
        (Scene, GuideConstruction) = (scene, guideConstruction);
        (Arrival, Tactic) = (new(NarrativeBeat.Arrival, title, arrival), new(NarrativeBeat.MapTactic, tacticTitle, tactic));
    }

    public string Scene { get; }

    public bool GuideConstruction { get; }

    public NarrativeLine Arrival { get; }

    public NarrativeLine Tactic { get; }
}
