using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>A name over a note, between two arrows that change them.</summary>
internal sealed class Selector
{
    /// <summary>
    /// Size of the area around an arrow that ignores presses. A press that just misses the arrow would otherwise start a run, and with
    /// the wrong choice.
    /// </summary>
    private static readonly Vector2 Margin = new(300, 8);

    public Selector(
        Box parent, string name, Vector2 anchor, Vector2 position, Vector2 size, (float Name, float Note) textSizes, float textWidth,
        Action<int> step)
    {
        var slab = parent.Plate(name, PlateKind.Panel, anchor, Anchor.Middle, position, size, 1.25f);
        slab.Frame(UiFactory.Edges.None);
        Slab = slab.Box;
        Name = Slab.Label("Name", "", TextRole.Caption, textSizes.Name, Anchor.Middle, new(0, .17f * size.Y), 0);
        Note = Slab.Label("Note", "", TextRole.Small, textSizes.Note, Anchor.Middle, new(0, -.22f * size.Y), 0, UiFactory.MutedInk);
        SpanTexts(textWidth / size.X, 0);
        Name.BestFit(MathF.Min(18, textSizes.Name));
        Note.BestFit(12);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var margin = Slab.Image("Margin", null, Colour.Clear);
            margin.TakesPointers = true;
            margin.Box.Place(side < 0 ? Anchor.Left : Anchor.Right, Anchor.Middle, new(side * -110, 0), new(Margin.X, size.Y + Margin.Y));
        }
        Arrows = [Slab.SelectorArrow(size.Y, right: false, () => step(-1)), Slab.SelectorArrow(size.Y, right: true, () => step(1))];
    }

    public Box Slab { get; }

    public Label Name { get; }

    public Label Note { get; }

    public Button[] Arrows { get; }

    /// <summary>Gives the slab a height, and room for a second line of its note.</summary>
    /// <param name="line">Height of the second line, or 0 for a note on one line.</param>
    public void AddLine(float height, float line)
    {
        Slab.ExtraSize = Slab.ExtraSize with { Y = height + line };
        Name.Box.Position = Name.Box.Position with { Y = .17f * height + line / 2 };
        Note.Box.Position = Note.Box.Position with { Y = -.22f * height + line / 14 };
        Note.Box.ExtraSize = Note.Box.ExtraSize with { Y = 1.5f * Note.Style.Size + line };
        Note.Style = Note.Style with { Wraps = line > 0 };
    }

    /// <summary>Sets the texts' share of the slab's width.</summary>
    /// <param name="shift">How far the texts are moved to the right, to make room for a picture.</param>
    public void SpanTexts(float width, float shift)
    {
        foreach (var text in (ReadOnlySpan<Box>)[Name.Box, Note.Box]) text.SpanWidth(.5f + shift - width / 2, .5f + shift + width / 2);
    }

    public void Show(string name, string note)
    {
        LocalizedText.Set(Name, name);
        LocalizedText.Set(Note, note);
    }
}
