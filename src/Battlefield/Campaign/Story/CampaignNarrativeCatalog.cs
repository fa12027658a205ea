using Battlefield.Casting;

namespace Battlefield.Campaign.Story;

/// <summary>Finds the narrator's words for a battle.</summary>
public static class CampaignNarrativeCatalog
{
    public static bool Knows(string scene) => ChapterOf(scene) is not null;

    /// <summary>A narrator who hasn't said anything yet.</summary>
    public static CampaignNarrativeDirector CreateSession(string scene)
    {
        var chapter = ChapterOf(scene) ?? throw new ArgumentException($"No narrative chapter for scene: {scene}");
        IReadOnlyList<NarrativeLine> own = scene == BattleScenes.Tutorial ? CampaignNarrativeContent.TutorialLines : [];
        return new(new(own.UnionBy(CampaignNarrativeContent.Lines, static line => line.Beat)), chapter);
    }

    private static NarrativeChapter? ChapterOf(string scene) => CampaignNarrativeContent.Chapters.SingleOrDefault(chapter => chapter.Scene == scene);
}
