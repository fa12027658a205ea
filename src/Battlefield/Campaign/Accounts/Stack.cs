namespace Battlefield.Campaign;

/// <summary>Sets rows below one another. On a tall screen they may all be taller, so that thumbs find them.</summary>
internal sealed class Stack(Box parent, float top = 0, float inset = 0, float growth = 1)
{
    private float top = top;

    /// <summary>How many times taller rows are than they are asked for.</summary>
    public float Growth => growth;

    /// <param name="gap">Room that stays free before it.</param>
    public Box Row(string name, float high, float gap = 0)
    {
        top += gap * growth;
        var row = parent.Group(name).Row(top, high * growth, inset, inset);
        top += high * growth;
        return row;
    }

    /// <summary>The last row. It takes all the room that is left but so much at the foot.</summary>
    public Box Rest(string name, float foot, float gap = 0) =>
        parent.Group(name).Fill(new(inset, foot), new(inset, top + gap * growth));
}
