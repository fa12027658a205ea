namespace Battlefield.Campaign;

/// <summary>Places rows below one another. On a tall screen all of them can be scaled up, so that thumbs can hit them.</summary>
internal sealed class RowStack(Box parent, float top = 0, float inset = 0, float growth = 1)
{
    private float top = top;

    /// <summary>Factor by which rows are taller than asked for.</summary>
    public float Growth => growth;

    /// <param name="gap">Free space above the row.</param>
    public Box Row(string name, float height, float gap = 0)
    {
        top += gap * growth;
        var row = parent.Group(name).Row(top, height * growth, inset, inset);
        top += height * growth;
        return row;
    }

    /// <summary>Adds the last row, which takes all the remaining height except for <paramref name="foot"/>.</summary>
    public Box Rest(string name, float foot, float gap = 0) =>
        parent.Group(name).Fill(new(inset, foot), new(inset, top + gap * growth));
}
