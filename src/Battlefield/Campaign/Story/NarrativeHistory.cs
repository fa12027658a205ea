namespace Battlefield.Campaign.Story;

/// <summary>The pages that the narrator has filled, and the one at which the player reads.</summary>
public sealed class NarrativeHistory
{
    private readonly List<NarrativeCue> entries = [];
    private int index = -1;

    public NarrativeCue? Current => index < 0 ? null : entries[index];

    /// <summary>Counted from 1; 0 before there is a page.</summary>
    public int Position => index + 1;

    public int Count => entries.Count;

    public bool CanPrevious => index > 0;

    public bool CanNext => index < Count - 1;

    /// <summary>
    /// Writes a page, or writes the last one anew when it tells of the same. Whoever read the last one reads on; who had turned back
    /// stays where he is.
    /// </summary>
    /// <param name="reference">What the page says when nothing is on show.</param>
    public void Record(NarrativeCue? cue, NarrativeLine reference)
    {
        cue ??= new(reference, 0, persistent: true);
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

    public void ToNewest() => index = Count - 1;
}
