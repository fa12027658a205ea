using Content.InterfaceArt.Pieces;
using Engine.Canvas;
using Engine.Input;
using Engine.Text;

namespace Varrow.Interface;

public static partial class UiFactory
{
    /// <summary>Sizes of corners in frames with and without bands, height of a band, and length of the piece that it repeats.</summary>
    private const float Corner = 26, LightCorner = 18, BandHeight = 11, Repeat = 28;

    /// <summary>Width of a bronze plate's edges at a scale of 1.</summary>
    private const float BronzeEdge = 42;

    private static readonly Vector2 EmblemSize = new(44, 14);

    [Flags]
    public enum Edges
    {
        None = 0, Top = 1, Bottom = 2, Left = 4, Right = 8, All = 15,
    }

    /// <summary>Adds the picture of a key, whose name is the same in every language. Returns its width.</summary>
    public static float Key(this Box parent, string key, Vector2 anchor, float x, float y, float height) =>
        parent.KeyCap(key, anchor, x, y, height).Cap.Box.ExtraSize.X;

    /// <param name="onPad">Whether it is a gamepad's button, and no key.</param>
    public static (Image Cap, Label Letter) KeyCap(
        this Box parent, string key, Vector2 anchor, float x, float y, float height, bool onPad = false)
    {
        var cap = parent.Plate($"Key_{key}", PlateKind.Bronze, BronzeEdge / (.3f * height));
        var letter = cap.Box.Label("Label", "", TextRole.Emphasis, MathF.Round(.5f * height), Chalk);
        letter.Style = letter.Style with { Wraps = false };
        letter.Text = onPad ? key : KeyCaps.Of(key);
        cap.Box.Place(anchor, new(0, .5f), new(x, y), new(MathF.Max(height, .6f * height + letter.PreferredSize.X), height));
        return (cap, letter);
    }

    /// <summary>Adds a key and the description of what it does. Returns where the description ends.</summary>
    public static float KeyHint(
        this Box parent, string key, string action, Vector2 anchor, float x, float y, float height, float size, Colour? colour = null,
        bool onPad = false)
    {
        var keyWidth = parent.KeyCap(key, anchor, x, y, height, onPad).Cap.Box.ExtraSize.X;
        var description = parent.Label($"Does_{key}", action, TextRole.Body, size, colour, TextAlignment.Left);
        description.Style = description.Style with { Wraps = false };
        description.Box.Place(anchor, new(0, .5f), new(x + keyWidth + 10, y), new(description.PreferredSize.X, height));
        description.Get<LocalizedText>()!.SetsWidth = true;
        return x + keyWidth + 10 + description.PreferredSize.X;
    }

    public static Image Emblem(this Box parent, string name, Vector2 anchor, Vector2 at) =>
        parent.Sprite(name, Skin.Sprite("ornamentDivider"), anchor, at, EmblemSize, OrnamentInk);

    /// <summary>Adds an ornamental motif.</summary>
    public static StoneBronzeOrnament Motif(this Box parent, string name, StoneBronzeOrnament.Motif kind, Colour colour)
    {
        var motif = new SceneObject(name, parent.Transform).Add<StoneBronzeOrnament>();
        (motif.Kind, motif.Colour) = (kind, colour);
        return motif;
    }

    /// <summary>Adds a line with the emblem in its middle.</summary>
    public static Box Rule(this Box parent, string name, Vector2 anchor, Vector2 at, float width)
    {
        var rule = parent.Group(name).Place(anchor, Anchor.Middle, at, new(width, 24));
        var gap = EmblemSize.X / 2 + 6;
        Half("Left", new(0, .5f), new(.5f, .5f), -gap / 2);
        Half("Right", new(.5f, .5f), new(1, .5f), gap / 2);
        rule.Emblem("Emblem", Anchor.Middle, default);
        return rule;

        void Half(string side, Vector2 from, Vector2 to, float shift)
        {
            var line = rule.Image(side, null, OrnamentInk).Box;
            (line.AnchorLow, line.AnchorHigh, line.Position, line.ExtraSize) = (from, to, new(shift, 0), new(-gap, 1.5f));
        }
    }

    /// <summary>Makes a line from <see cref="Rule"/> as wide as the title above it, within limits.</summary>
    public static void FitRule(this Box rule, Label title, float least, float most) =>
        rule.ExtraSize = rule.ExtraSize with { X = Math.Clamp(title.PreferredSizeAt(title.Box.Size.X).X + 48, least, most) };

    /// <summary>Adds ornamental corners to a panel and, where asked for, bands along its edges.</summary>
    public static Box Frame(this Image panel, Edges bands, float inset = OrnamentInset)
    {
        var frame = panel.Box.Group("Ornament").Fill(inset);
        frame.Reorder(0);
        var ornamentFrame = frame.Add<OrnamentFrame>();
        ornamentFrame.Init(Corner, Repeat);
        var (sprite, size) = bands == Edges.None ? (Skin.Sprite("ornamentCornerLight"), LightCorner) : (Skin.Sprite("ornamentCorner"), Corner);
        for (var i = 0; i < 4; i++)
        {
            var (right, up) = (i % 2 == 1, i / 2 == 1);
            var corner = frame.Image("Corner", sprite, OrnamentInk);
            corner.Flip(right, !up);
            Vector2 anchor = new(right ? 1 : 0, up ? 1 : 0);
            corner.Box.Place(anchor, anchor, default, new(size));
        }
        foreach (var (edge, anchor, turn) in (ReadOnlySpan<(Edges, Vector2, float)>)
            [(Edges.Top, new(.5f, 1), 0), (Edges.Bottom, new(.5f, 0), 180), (Edges.Left, new(0, .5f), 90), (Edges.Right, new(1, .5f), -90)])
        {
            if (!bands.HasFlag(edge)) continue;
            var band = new SceneObject($"Band{edge}", frame.Transform).Add<Band>();
            (band.Texture, band.Colour) = (Skin.Sprite("ornamentStrip")?.Texture, OrnamentInk);
            if (band.Texture is { } strip) strip.Repeats = true;
            band.Box.Place(anchor, new(.5f, 1), default, new(0, BandHeight));
            band.Box.Rotation = turn;
            ornamentFrame.Add(band, edge is Edges.Left or Edges.Right);
        }
        ornamentFrame.Refit();
        return frame;
    }
}
