using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Arranges boxes in rows and columns: single ones, or all visible boxes inside another in the order in which they were made.</summary>
public static class BoxLayout
{
    /// <summary>Places a box by its distance from its parent's upper left corner.</summary>
    public static Box At(this Box box, float left, float top, float width, float height) =>
        box.Place(Anchor.TopLeft, Anchor.TopLeft, new(left, -top), new(width, height));

    /// <summary>Places a box below its parent's upper edge and stretches it between both sides.</summary>
    public static Box Row(this Box box, float top, float height, float left = 0, float right = 0)
    {
        (box.AnchorLow, box.AnchorHigh, box.Pivot) = (Anchor.TopLeft, Vector2.One, Anchor.Top);
        (box.Position, box.ExtraSize) = (new((left - right) / 2, -top), new(-left - right, height));
        return box;
    }

    /// <summary>Places a box above its parent's lower edge and stretches it between both sides.</summary>
    public static Box BottomRow(this Box box, float bottom, float height, float left = 0, float right = 0)
    {
        (box.AnchorLow, box.AnchorHigh, box.Pivot) = (Anchor.BottomLeft, Anchor.BottomRight, Anchor.Bottom);
        (box.Position, box.ExtraSize) = (new((left - right) / 2, bottom), new(-left - right, height));
        return box;
    }

    /// <summary>
    /// Stretches a box over a part of its parent, whose corners are given as shares of the parent's size. The box keeps its margins.
    /// </summary>
    public static Box Span(this Box box, Vector2 low, Vector2 high)
    {
        (box.AnchorLow, box.AnchorHigh) = (low, high);
        return box;
    }

    /// <summary>Places a box at one side of its parent, as high as the parent.</summary>
    public static Box AtSide(this Box box, bool right, float width)
    {
        var side = right ? 1 : 0;
        (box.AnchorLow, box.AnchorHigh, box.Pivot) = (new(side, 0), new(side, 1), new(side, .5f));
        (box.Position, box.ExtraSize) = (default, new(width, 0));
        return box;
    }

    /// <summary>Makes a box one of several equal parts of its parent's width, counted from the left.</summary>
    public static Box Part(this Box box, int index, int count, float gap)
    {
        (box.AnchorLow, box.AnchorHigh, box.Pivot) = (new((float)index / count, 0), new((index + 1f) / count, 1), new(.5f));
        (box.Position, box.ExtraSize) = (new(gap * (index + .5f - count / 2f) / count, 0), new(-gap * (count - 1) / count, 0));
        return box;
    }

    /// <summary>Places the boxes of a row side by side, each in its own size. Returns where the last one ends.</summary>
    public static float Across(this Box row, float spacing, float from = 0)
    {
        var x = from;
        foreach (var box in Shown(row))
        {
            box.Place(Anchor.Left, Anchor.Left, new(x, box.Position.Y), box.ExtraSize);
            x += box.ExtraSize.X + spacing;
        }
        return x - spacing;
    }

    /// <summary>Places the boxes of a column below one another, each in its own height. Returns the height of the column.</summary>
    public static float Down(this Box column, float spacing, float inset = 0)
    {
        var y = inset;
        foreach (var box in Shown(column))
        {
            box.Row(y, box.ExtraSize.Y, inset, inset);
            y += box.ExtraSize.Y + spacing;
        }
        return y - spacing + inset;
    }

    /// <summary>Places boxes in a grid, column by column, with a fixed number of rows. Returns the size of the grid.</summary>
    /// <param name="margins">Left, bottom, right and top.</param>
    public static Vector2 Grid(this Box grid, int rows, Vector2 cell, Vector2 spacing, Vector4 margins = default)
    {
        var count = 0;
        foreach (var box in Shown(grid))
        {
            var position = new Vector2(count / rows, count % rows) * (cell + spacing) + new Vector2(margins.X, margins.W);
            box.Place(Anchor.TopLeft, Anchor.TopLeft, position * new Vector2(1, -1), cell);
            count++;
        }
        var columns = (count + rows - 1) / rows;
        return new Vector2(columns, rows) * (cell + spacing) - spacing + new Vector2(margins.X + margins.Z, margins.Y + margins.W);
    }

    private static IEnumerable<Box> Shown(Box parent)
    {
        foreach (var child in parent.Transform.Children.ToArray())
            if (child.Owner.ActiveSelf && child.Owner.Get<Box>() is { } box) yield return box;
    }
}
