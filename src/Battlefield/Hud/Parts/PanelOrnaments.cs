namespace Battlefield.Hud;

/// <summary>Ornaments of panels: lines with the emblem in their middle.</summary>
public static class PanelOrnaments
{
    private const float Emblem = 66;

    private static readonly Colour Ink = StoneBronzeUiTheme.Ink.Faded(.5f);

    /// <param name="bare">Leaves out the emblem, so that the middle is free for something else.</param>
    public static Box Rule(Box panel, Vector2 anchor, Vector2 at, float width, bool bare = false)
    {
        var rule = panel.Group("Rule").Place(anchor, Anchor.Middle, at, new(width, 22));
        var sign = bare ? null : StoneBronzeUiTheme.Skin.Sprite("ornamentDivider");
        if (sign is not null) rule.Image("Emblem", sign, Ink).Box.Place(Anchor.Middle, Anchor.Middle, default, new(Emblem, Emblem * 14 / 44));
        foreach (var side in (ReadOnlySpan<float>)[0, 1])
            rule.Image("Line", null, Ink).Box.Place(new(side, .5f), new(side, .5f), default, new((width - Emblem) / 2 - 8, 2));
        return rule;
    }
}
