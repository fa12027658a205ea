using Content.Skin;
using Content.Skin.Pieces;
using Engine.Text;
using Varrow.Presentation;

namespace Roguelike.Hud;

/// <summary>
/// Builds everything that the views of the roguelike are made of. Labels remember their English text, so that all of them can
/// change their language at once.
/// </summary>
public sealed partial class UiFactory(UlmarUiSkin skin)
{
    public const float OrnamentInset = 14, OrnamentInsetSlab = 40, OrnamentGap = 8, OrnamentClearance = 33;

    public static readonly Colour
        Ink = StoneBronzeUiTheme.Ink, MutedInk = StoneBronzeUiTheme.MutedInk, Chalk = StoneBronzeUiTheme.Chalk, Bronze = StoneBronzeUiTheme.Bronze,
        Moss = StoneBronzeUiTheme.Moss, Blood = StoneBronzeUiTheme.Hex(0x8E2A22), OrnamentInk = Ink.Faded(.55f);

    private static readonly Vector2 Middle = new(.5f);

    private readonly Dictionary<Label, string> sources = [];
    private readonly HashSet<Label> fitted = [];

    public UlmarUiSkin Skin => skin;

    /// <summary>An empty rectangle that covers its parent.</summary>
    public static Box Group(Box parent, string name)
    {
        SceneObject made = new(name, parent.Transform);
        return made.Add<Box>().Fill();
    }

    public Image Image(Box parent, string name, Sprite? sprite, Colour? colour = null)
    {
        var image = new SceneObject(name, parent.Transform).Add<Image>();
        (image.Sprite, image.Colour) = (sprite, colour ?? Colour.White);
        return image;
    }

    public Image Sprite(Box parent, string name, Sprite? sprite, Vector2 anchor, Vector2 at, Vector2 size, Colour? colour = null)
    {
        var image = Image(parent, name, sprite, colour);
        image.Box.Place(anchor, Middle, at, size);
        return image;
    }

    public Image Surface(Box parent, string name, Surface surface, float scale = 1)
    {
        var image = Image(parent, name, null);
        StoneBronzeUiTheme.Apply(image, surface);
        if (scale != 1) image.EdgeScale = scale;
        return image;
    }

    public Image Plate(Box parent, string name, Surface surface, Vector2 anchor, Vector2 pivot, Vector2 at, Vector2 size, float scale = 1)
    {
        var plate = Surface(parent, name, surface, scale);
        plate.Box.Place(anchor, pivot, at, size);
        return plate;
    }

    public Image FullScreen(Box parent, string name, Sprite? sprite, Colour colour)
    {
        var image = Image(parent, "Fx" + name, sprite, colour);
        image.Box.Fill();
        return image;
    }

    public Label Text(Box parent, string name, TextRole role, float size, TextAlignment alignment, Colour? colour = null)
    {
        var label = new SceneObject(name, parent.Transform).Add<Label>();
        var bold = role is TextRole.Heading or TextRole.Caption or TextRole.Emphasis;
        label.Style = new(bold ? StoneBronzeUiTheme.Skin.SemiBold : StoneBronzeUiTheme.Skin.Regular, size)
        {
            Alignment = alignment, LetterSpacing = role == TextRole.Caption ? 6 : 0,
        };
        label.Material = StoneBronzeUiTheme.Skin.Material(StoneBronze.Plates + RoleMaterial(role));
        label.Colour = colour ?? Ink;
        return label;
    }

    /// <summary>One line of text that follows the language.</summary>
    public Label Label(
        Box parent, string name, string english, TextRole role, float size, Vector2 anchor, Vector2 at, float width, Colour? colour = null,
        TextAlignment alignment = TextAlignment.Centre)
    {
        var label = Text(parent, name, role, size, alignment, colour);
        Set(label, english);
        label.Style = label.Style with { Wraps = false };
        label.Box.Place(anchor, new((int)alignment % 3 / 2f, .5f), at, new(width, 1.5f * size));
        return label;
    }

    /// <summary>Shows a text in the language of the interface, now and after it changes.</summary>
    public void Set(Label label, string? english)
    {
        english ??= "";
        if (sources.TryGetValue(label, out var shown) && shown == english) return;
        sources[label] = english;
        label.Text = RoguelikeText.T(english);
    }

    /// <summary>Shows a text as it stands: a number, a name, a price. No change of language brings an older one back.</summary>
    public void SetPlain(Label label, string text)
    {
        sources.Remove(label);
        label.Text = text;
    }

    /// <summary>Shows all texts in the language of the interface.</summary>
    public void Relabel()
    {
        foreach (var gone in sources.Keys.Where(static label => label == null).ToList())
        {
            sources.Remove(gone);
            fitted.Remove(gone);
        }
        foreach (var (label, english) in sources)
        {
            label.Text = RoguelikeText.T(english);
            if (fitted.Contains(label)) label.Box.Extra = label.Box.Extra with { X = label.Preferred.X };
        }
    }

    /// <summary>Lets a text shrink to its room.</summary>
    public static void BestFit(Label label, float smallest, float largest) => label.Style = label.Style with
    {
        Size = largest, SmallestSize = smallest, Overflow = TextOverflow.Truncate,
    };

    /// <summary>Gives texts that stand side by side the size of the smallest one.</summary>
    public static void FitAlike(float smallest, float largest, params ReadOnlySpan<Label> labels)
    {
        var size = largest;
        foreach (var label in labels)
        {
            BestFit(label, smallest, largest);
            size = MathF.Min(size, label.Laid.FontSize);
        }
        foreach (var label in labels) label.Style = label.Style with { Size = size };
    }

    public static string RoleMaterial(TextRole role) => role switch
    {
        TextRole.Heading => "PvP Heading",
        TextRole.Caption => "HUD Caption",
        TextRole.Emphasis => "Emphasis Caption",
        TextRole.Small => "Small Text",
        _ => "Body Text",
    };
}
