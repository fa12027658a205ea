namespace Battlefield.Campaign.Story;

/// <summary>The narrator's texts on all shared topics.</summary>
public sealed class NarrativeScript
{
    private readonly Dictionary<NarrativeBeat, NarrativeLine> lines = [];

    public NarrativeScript(IEnumerable<NarrativeLine> authoredLines)
    {
        ArgumentNullException.ThrowIfNull(authoredLines);
        foreach (var line in authoredLines)
        {
            if (line is null || !Enum.IsDefined(line.Beat) || line.Beat <= NarrativeBeat.MapTactic)
                throw new ArgumentException("Invalid shared narrative beat; arrivals and tactics belong to chapters.");
            if (!lines.TryAdd(line.Beat, line)) throw new ArgumentException($"Duplicate narrative beat: {line.Beat}");
        }
        foreach (var beat in Enum.GetValues<NarrativeBeat>())
            if (beat > NarrativeBeat.MapTactic && !lines.ContainsKey(beat)) throw new ArgumentException($"Missing narrative beat: {beat}");
    }

    public NarrativeLine Resolve(NarrativeBeat beat, NarrativeChapter chapter, in CampaignNarrativeSnapshot facts) => (beat switch
    {
        NarrativeBeat.Arrival => chapter.Arrival,
        NarrativeBeat.MapTactic => chapter.Tactic,
        _ => lines[beat],
    }).Resolve(facts);
}
