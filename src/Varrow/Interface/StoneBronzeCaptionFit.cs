using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Gives a button's caption its share of the room between the ornaments, measured by the longest caption of its row.</summary>
public static class StoneBronzeCaptionFit
{
    private const float Edge = .09f, Above = 12;

    public static void Apply(Button? button, string longestCaption)
    {
        if (button != null) Apply(button.Owner.GetInChildren<Label>(includeInactive: true), longestCaption);
    }

    public static void Apply(Label? label, string longestCaption)
    {
        if (label == null) return;
        label.Style = label.Style with { Margins = default };
        var longest = label.WidthOf(longestCaption);
        if (longest <= 0) return;
        var share = Math.Clamp(label.WidthOf(label.Text) / longest, 0, 1);
        var box = label.Box;
        (box.AnchorLow, box.AnchorHigh) = (new(Edge * share + .5f * (1 - share), 0), new(.5f * (1 + share) - Edge * share, 1));
        (box.Position, box.Extra) = (default, new(0, -2 * Above));
    }
}
