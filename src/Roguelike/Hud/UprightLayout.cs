namespace Roguelike.Hud;

/// <summary>Places and sizes of a page's parts on an upright page, where they are larger. On a wide page they stand as they were made.</summary>
internal sealed class UprightLayout
{
    /// <summary>The smallest upright page with room for all parts.</summary>
    public static readonly Vector2 MinPage = new(1080, 1920);

    /// <summary>The left edge of the rows, measured from the page's middle.</summary>
    public const float Left = -520;

    /// <summary>The usual height of a row, and the distance between the middles of two.</summary>
    public const float RowHeight = 92, RowsApart = RowHeight + Gap;

    /// <summary>Scale of all parts, so that their letters can be read on a phone.</summary>
    private const float PartScale = 1.35f;

    private const float Gap = 14;

    private readonly List<(Box Part, (Vector2 Position, Vector2 ExtraSize, Vector2 Scale) Wide, (Vector2, Vector2, Vector2) Upright)> parts = [];

    /// <summary>Labels that have a single line on a wide page, but may wrap on an upright one.</summary>
    private readonly List<Label> names = [];

    public void Add(Box part, Vector2 position, Vector2 size)
    {
        parts.Add((part, (part.Position, part.ExtraSize, part.Scale), (position, size / PartScale, new(PartScale))));
        if (part.Owner.GetInChildren<Label>() is { Style.Wraps: false } name) names.Add(name);
    }

    /// <summary>Adds buttons that fill the page from a place to its right edge, row below row.</summary>
    public void Add(IReadOnlyList<Button> plates, float left, float y, int columns, float height = RowHeight)
    {
        var width = (-Left - left + Gap) / columns - Gap;
        for (var i = 0; i < plates.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            Add(plates[i].Get<Box>()!, new(left + width / 2 + (width + Gap) * column, y - (height + Gap) * row), new(width, height));
        }
    }

    public void Lay(bool upright)
    {
        foreach (var (part, widePlace, uprightPlace) in parts) (part.Position, part.ExtraSize, part.Scale) = upright ? uprightPlace : widePlace;
        foreach (var name in names) name.Style = name.Style with { Wraps = upright };
    }
}
