using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class UiFactory
{
    private const float Corner = 26, LightCorner = 18, BandHeight = 11, Repeat = 28;

    private static readonly Vector2 EmblemSize = new(44, 14);

    [Flags]
    public enum Edges
    {
        None = 0, Top = 1, Bottom = 2, Left = 4, Right = 8, All = 15,
    }

    /// <summary>The picture of a key. Answers its width.</summary>
    public float Key(Box parent, string key, Vector2 anchor, float x, float y, float height) => KeyCap(parent, key, anchor, x, y, height).Cap.Box.Extra.X;

    internal (Image Cap, Label Letter) KeyCap(Box parent, string key, Vector2 anchor, float x, float y, float height)
    {
        var cap = Surface(parent, $"Key_{key}", Content.Skin.Pieces.Surface.Bronze, 42 / (.3f * height));
        var letter = Text(cap.Box, "Label", TextRole.Emphasis, MathF.Round(.5f * height), TextAlignment.Centre, Chalk);
        letter.Style = letter.Style with { Wraps = false };
        letter.Text = key;
        letter.Box.Fill();
        cap.Box.Place(anchor, new(0, .5f), new(x, y), new(MathF.Max(height, .6f * height + letter.Preferred.X), height));
        return (cap, letter);
    }

    /// <summary>A key and what it does. Answers where the words end.</summary>
    public float KeyHint(Box parent, string key, string action, Vector2 anchor, float x, float y, float height, float size, Colour? colour = null)
    {
        var cap = Key(parent, key, anchor, x, y, height);
        var does = Text(parent, $"Does_{key}", TextRole.Body, size, TextAlignment.Left, colour);
        does.Style = does.Style with { Wraps = false };
        Set(does, action);
        fitted.Add(does);
        does.Box.Place(anchor, new(0, .5f), new(x + cap + 10, y), new(does.Preferred.X, height));
        return x + cap + 10 + does.Preferred.X;
    }

    public Image Emblem(Box parent, string name, Vector2 anchor, Vector2 at) =>
        Sprite(parent, name, skin.OrnamentDivider, anchor, at, EmblemSize, OrnamentInk);

    /// <summary>A line with the emblem in its middle.</summary>
    public Box Rule(Box parent, string name, Vector2 anchor, Vector2 at, float width)
    {
        var rule = new SceneObject(name, parent.Transform).Add<Box>().Place(anchor, Middle, at, new(width, 24));
        var gap = EmblemSize.X / 2 + 6;
        Half("Left", new(0, .5f), new(.5f, .5f), -gap / 2);
        Half("Right", new(.5f, .5f), new(1, .5f), gap / 2);
        Emblem(rule, "Emblem", Middle, default);
        return rule;

        void Half(string side, Vector2 from, Vector2 to, float shift)
        {
            var line = Image(rule, side, null, OrnamentInk).Box;
            (line.AnchorLow, line.AnchorHigh, line.Position, line.Extra) = (from, to, new(shift, 0), new(-gap, 1.5f));
        }
    }

    /// <summary>Makes a rule as wide as the title above it, within limits.</summary>
    public static void FitRule(Box rule, Label title, float least, float most) =>
        rule.Extra = rule.Extra with { X = Math.Clamp(title.PreferredAt(title.Box.Size.X).X + 48, least, most) };

    /// <summary>Corners and, where asked for, bands along a panel's edges.</summary>
    public Box Frame(Image panel, Edges bands, float inset = OrnamentInset)
    {
        var frame = Group(panel.Box, "Ornament").Fill(inset);
        frame.Reorder(0);
        var fit = frame.Add<OrnamentFrame>();
        fit.Init(Corner, Repeat);
        var (sprite, size) = bands == Edges.None ? (skin.OrnamentCornerLight, LightCorner) : (skin.OrnamentCorner, Corner);
        for (var i = 0; i < 4; i++)
        {
            var (right, up) = (i % 2 == 1, i / 2 == 1);
            var corner = Image(frame, "Corner", sprite, OrnamentInk);
            corner.Flip(right, !up);
            Vector2 anchor = new(right ? 1 : 0, up ? 1 : 0);
            corner.Box.Place(anchor, anchor, default, new(size));
        }
        foreach (var (edge, anchor, turn) in (ReadOnlySpan<(Edges, Vector2, float)>)
            [(Edges.Top, new(.5f, 1), 0), (Edges.Bottom, new(.5f, 0), 180), (Edges.Left, new(0, .5f), 90), (Edges.Right, new(1, .5f), -90)])
        {
            if (!bands.HasFlag(edge)) continue;
            var band = new SceneObject($"Band{edge}", frame.Transform).Add<Band>();
            (band.Texture, band.Colour) = (skin.OrnamentStrip?.Texture, OrnamentInk);
            if (band.Texture is { } strip) strip.Repeats = true;
            band.Box.Place(anchor, new(.5f, 1), default, new(0, BandHeight));
            band.Box.Turn = turn;
            fit.Add(band, edge is Edges.Left or Edges.Right);
        }
        fit.Refit();
        return frame;
    }
}
