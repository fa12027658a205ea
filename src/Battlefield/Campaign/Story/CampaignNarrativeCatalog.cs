using Battlefield.Battles;

namespace Battlefield.Campaign.Story;

/// <summary>Creates the narrators of battles.</summary>
public static class CampaignNarrativeCatalog
{
    /// <summary>Creates the director of a battle's narrator, who hasn't said anything yet. Throws if nothing is written for the scene.</summary>
    public static CampaignNarrativeDirector CreateSession(string scene)
    {
        var chapter = BattleTable.Of(scene).Chapter ?? throw new ArgumentException($"No narrative chapter for scene: {scene}");
        return new(new(chapter.Replacements.UnionBy(CampaignNarrativeContent.Lines, static line => line.Beat)), chapter);
    }
}
