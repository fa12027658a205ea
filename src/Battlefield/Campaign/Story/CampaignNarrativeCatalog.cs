using Battlefield.Battles;

namespace Battlefield.Campaign.Story;

/// <summary>Creates the narrators of battles.</summary>
public static class CampaignNarrativeCatalog
{
    /// <summary>Creates a narrator who hasn't said anything yet.</summary>
    public static CampaignNarrativeDirector CreateSession(string scene)
    {
        var chapter = BattleTable.Of(scene).Chapter ?? throw new ArgumentException($"No narrative chapter for scene: {scene}");
        return new(new(chapter.Replacements.UnionBy(CampaignNarrativeContent.Lines, static line => line.Beat)), chapter);
    }
}
