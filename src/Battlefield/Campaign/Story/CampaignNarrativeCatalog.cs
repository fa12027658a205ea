using Battlefield.Battles;

namespace Battlefield.Campaign.Story;

/// <summary>Finds the narrator's words for a battle.</summary>
public static class CampaignNarrativeCatalog
{
    /// <summary>A narrator who hasn't said anything yet.</summary>
    public static CampaignNarrativeDirector CreateSession(string scene)
    {
        var chapter = BattleTable.Of(scene).Chapter ?? throw new ArgumentException($"No narrative chapter for scene: {scene}");
        return new(new(chapter.Instead.UnionBy(CampaignNarrativeContent.Lines, static line => line.Beat)), chapter);
    }
}
