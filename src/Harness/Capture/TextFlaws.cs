using System.Numerics;
using Engine.Canvas;
using Engine.Text;

namespace Harness.Capture;

/// <summary>Finds those faults of an interface that a player would complain about.</summary>
public static class TextFlaws
{
    /// <summary>
    /// Lists all texts that are cut off, that stick out of their plate or the screen, or that touch a picture or another text.
    /// </summary>
    /// <param name="page">The root of the interface.</param>
    public static List<string> Find(Box page)
    {
        List<string> flaws = [];
        List<(Label Label, Vector2 Low, Vector2 High)> texts = [];
        foreach (var label in page.Owner.GetAllInChildren<Label>())
        {
            // Texts in a list that can be scrolled may lie outside its window.
            if (label.Text.Length == 0 || Faded(label) || label.Owner.GetInParents<ClipBox>() != null) continue;
            var (low, high) = label.LettersOnScreen();
            var description = $"{Path(label)} \"{label.Text}\"";
            if (label.LayoutResult.Overflows && label.Style.Overflow == TextOverflow.Truncate) flaws.Add($"cut off: {description}");
            if (low.X < 0 || low.Y < 0 || high.X > Screen.Width || high.Y > Screen.Height) flaws.Add($"off the screen: {description}");
            if (PlateOf(label) is var plateBox && plateBox != null && !Holds(plateBox.OnScreen(), low, high))
                flaws.Add($"out of its plate: {description}");
            texts.Add((label, low, high));
        }
        // A picture covers only texts that are drawn before it.
        var drawn = page.Owner.GetAllInChildren<Graphic>().ToList();
        foreach (var picture in drawn.OfType<Image>())
        {
            if (picture.Sprite is null || picture.IsHollow || picture.Name.StartsWith("Fx", StringComparison.Ordinal) || Faded(picture)) continue;
            var (low, high) = picture.Box.OnScreen();
            foreach (var (label, from, to) in texts)
                if (SamePanel(page, picture, label) && drawn.IndexOf(picture) > drawn.IndexOf(label) && AreOverlapping(low, high, from, to))
                    flaws.Add($"{Path(picture)} touches {Path(label)} \"{label.Text}\"");
        }
        for (var i = 0; i < texts.Count; i++)
            for (var k = i + 1; k < texts.Count; k++)
            {
                var (first, second) = (texts[i], texts[k]);
                if (SamePanel(page, first.Label, second.Label) && AreOverlapping(first.Low, first.High, second.Low, second.High))
                    flaws.Add($"written over each other: \"{first.Label.Text}\" and {Path(second.Label)} \"{second.Label.Text}\"");
            }
        return flaws;
    }

    public static bool AreOverlapping(Vector2 lowA, Vector2 highA, Vector2 lowB, Vector2 highB) =>
        lowA.X < highB.X - 1 && lowB.X < highA.X - 1 && lowA.Y < highB.Y - 1 && lowB.Y < highA.Y - 1;

    private static bool Holds((Vector2 Low, Vector2 High) plate, Vector2 low, Vector2 high) =>
        low.X >= plate.Low.X && low.Y >= plate.Low.Y && high.X <= plate.High.X && high.Y <= plate.High.Y;

    private static string Path(Component component) => $"{component.Transform.Parent!.Name}/{component.Name}";

    private static bool Faded(Component component) => component.Owner.GetInParents<FadeGroup>() is { Alpha: < .01f };

    /// <summary>Returns the nearest plate behind a text: a picture whose borders keep their size when it is stretched.</summary>
    private static Box? PlateOf(Component text)
    {
        for (var ancestor = text.Transform.Parent; ancestor != null; ancestor = ancestor.Parent)
            if (ancestor.Owner.Get<Image>() is { Sprite.Border.X: > 0 } plate) return plate.Box;
        return null;
    }

    /// <summary>Whether both stand on the same panel. Panels may cover each other, but things on one panel may not.</summary>
    private static bool SamePanel(Box page, Component a, Component b) => PanelOf(page, a) == PanelOf(page, b);

    private static Transform PanelOf(Box page, Component component)
    {
        var ancestor = component.Transform;
        while (ancestor.Parent != page.Transform) ancestor = ancestor.Parent!;
        return ancestor;
    }
}
