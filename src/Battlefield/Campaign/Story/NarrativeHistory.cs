namespace Battlefield.Campaign.Story;

/// <summary>The narrator's texts so far as pages, and the page that the player reads.</summary>
public sealed class NarrativeHistory
{
    private readonly List<NarrativeCue> entries = [];
    private int index = -1;

    public NarrativeCue? Current => index < 0 ? null : entries[index];

    /// <summary>Number of the current page, from 1; 0 while there is none.</summary>
    public int Position => index + 1;

    public int Count => entries.Count;

    /// <summary>Whether there is an older page than the current one.</summary>
    public bool CanPrevious => index > 0;

    /// <summary>Whether there is a newer page than the current one.</summary>
    public bool CanNext => index < Count - 1;

    /// <summary>
    /// Adds a page, or replaces the last one if it is about the same topic. A player on the last page sees the new one; a player who
    /// has turned back stays on his page.
    /// </summary>
    /// <param name="advice">The lasting advice for this village, which becomes the page if <paramref name="cue"/> is null.</param>
    public void Record(NarrativeCue? cue, NarrativeLine advice)
    {
        cue ??= new(advice, priority: 0, persistent: true);
        if (Count > 0 && entries[^1].Beat == cue.Beat)
        {
            entries[^1] = cue;
            return;
        }
        if (!CanNext) index = Count;
        entries.Add(cue);
    }

    public void Previous()
    {
        if (CanPrevious) index--;
    }

    public void Next()
    {
        if (CanNext) index++;
    }
}
