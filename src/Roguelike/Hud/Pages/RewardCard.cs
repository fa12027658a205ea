using Content.InterfaceArt.Pieces;
using Engine.Text;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>One card of the three that a hoard offers.</summary>
internal sealed class RewardCard
{
    /// <summary>
    /// Size of the picture above the texts, at most and at least. Where they leave less room, it lies behind them, larger and faint.
    /// </summary>
    private const float MaxPictureSize = 158, MinPictureSize = 76, BackgroundPictureSize = 290, BackgroundPictureAlpha = .16f;

    /// <summary>
    /// Size of the card, the margin at both sides of its texts, and how far the middles of the ribbon and the key are from its upper and
    /// lower edge. The texts have all the room in between.
    /// </summary>
    private const float Width = 380, Height = 520, Side = 30, RibbonAt = 55, RibbonHeight = 42, KeyAt = 58, KeySize = 48, Gap = 8;

    private const float FieldTop = RibbonAt + RibbonHeight / 2 + Gap, FieldWidth = Width - 2 * Side,
        FieldHeight = Height - FieldTop - (KeyAt + KeySize / 2 + Gap);

    /// <summary>
    /// Size of a flat card, the margins of its texts, and how far the middles of the ribbon and the picture are from its left edge.
    /// </summary>
    private const float FlatWidth = 684, FlatHeight = 328, FlatLeft = 274, FlatRight = 26, FlatTop = 22, FlatRibbonAt = 140, FlatPictureAt = 138;

    private const float FlatFieldWidth = FlatWidth - FlatLeft - FlatRight;

    private const float PulseSeconds = .35f;

    private readonly Image glow, ribbon, picture;
    private readonly UlmarUiSkin skin;
    private readonly Box divider;
    private readonly Label rarity, title, description, cost;
    private readonly Image? key;
    private readonly (Image Cap, Label Letter) button;
    private bool isFlat;

    /// <param name="glows">Layer behind all cards, for the glow of this one.</param>
    /// <param name="choose">Called when the card is tapped. Null where keys and buttons choose.</param>
    public RewardCard(Box place, Box glows, UlmarUiSkin skin, int slot, Action? choose)
    {
        this.skin = skin;
        glow = glows.Sprite("FxGlow", skin.GlowSoft, Centre, default, default);
        var plate = place.Plate($"Option{slot + 1}", PlateKind.Card, Centre, Centre, default, default);
        plate.Frame(UiFactory.Edges.All);
        Root = plate.Box;
        ribbon = Root.Plate("Ribbon", PlateKind.Note, Top, Centre, default, new(210, RibbonHeight), 3);
        rarity = ribbon.Box.Label("Rarity", "", TextRole.Caption, 18, UiFactory.Chalk);
        rarity.Style = rarity.Style with { Wraps = false };
        rarity.Box.Fill(new(0, 1), default);
        Field = new SceneObject("Field", plate.Transform).Add<Box>().Place(TopLeft, TopLeft, default, default);
        picture = Field.Sprite("Picture", null, Centre, default, new(MaxPictureSize));
        Block = new SceneObject("Block", Field.Transform).Add<Box>().Place(Centre, Centre, default, default);
        title = Text("Title", TextRole.Heading, 30, UiFactory.Ink);
        divider = Block.Rule("Divider", Top, default, 220);
        description = Text("Description", TextRole.Body, 22, UiFactory.Ink);
        cost = Text("Cost", TextRole.Body, 21, UiFactory.Blood);
        if (choose is null)
        {
            button = Root.KeyCap("A", Bottom, -KeySize / 2, KeyAt, KeySize, onPad: true);
            key = Root.KeyCap($"{slot + 1}", Bottom, -KeySize / 2, KeyAt, KeySize).Cap;
        }
        else plate.Tappable(choose);

        Label Text(string name, TextRole role, float size, Colour colour)
        {
            var text = Block.Label(name, "", role, size, colour, TextAlignment.Top);
            text.Box.Place(Top, Top, default, default);
            return text;
        }
    }

    public Box Root { get; }

    /// <summary>The room for the texts. <see cref="Block"/> holds the texts themselves, stacked in its middle.</summary>
    public Box Field { get; }

    public Box Block { get; }

    /// <summary>Lays out the card at a place of the panel. A flat card has its picture beside the texts instead of above them.</summary>
    public void Arrange(bool flat, Vector2 position)
    {
        isFlat = flat;
        glow.Box.Place(Centre, Centre, position, flat ? new(1800, 1000) : new(1200, 1500));
        Root.ExtraSize = flat ? new(FlatWidth, FlatHeight) : new(Width, Height);
        (ribbon.Box.Position, ribbon.Box.Scale) =
            flat ? (new Vector2(FlatRibbonAt - FlatWidth / 2, -58), new Vector2(.88f)) : (new(0, -RibbonAt), Vector2.One);
        Field.Place(
            TopLeft, TopLeft, flat ? new(FlatLeft, -FlatTop) : new(Side, -FieldTop),
            flat ? new(FlatFieldWidth, FlatHeight - 2 * FlatTop) : new(FieldWidth, FieldHeight));
        Block.ExtraSize = new(Field.ExtraSize.X, 0);
        title.Box.ExtraSize = new(flat ? FlatFieldWidth - 4 : FieldWidth - 30, 0);
        description.Box.ExtraSize = cost.Box.ExtraSize = new(flat ? FlatFieldWidth - 8 : FieldWidth - 34, 0);
        StackText();
    }

    public void Show(in RewardChoice choice)
    {
        var style = RarityInfo.Of(choice.Rarity);
        var pulse = ribbon.Get<RarityPulse>();
        if (pulse != null) pulse.Release();
        ribbon.Colour = style.Accent;
        ribbon.Box.ExtraSize = new(style.RibbonWidth, RibbonHeight);
        LocalizedText.Set(rarity, style.Label);
        rarity.Style = rarity.Style with { Size = style.LabelSize };
        picture.Sprite = choice.Definition is { } boon ? skin.BoonSign(boon) : null;
        picture.Enabled = picture.Sprite is not null;
        LocalizedText.Set(title, choice.Label);
        title.Colour = style.Accent;
        LocalizedText.Set(description, choice.Description);
        LocalizedText.Set(cost, choice.Cost);
        cost.Owner.SetActive(choice.Cost.Length > 0);
        StackText();
        glow.Owner.SetActive(style.Shimmer);
        glow.Colour = Colour.Mix(style.Accent, UiFactory.Chalk, .35f) with { A = .8f };
        if (style.Shimmer) (pulse != null ? pulse : ribbon.Add<RarityPulse>()).Bind(ribbon, style.Accent);
        Root.Scale = Vector2.One;
        Root.Owner.SetActive(true);
    }

    public void Hide()
    {
        Root.Owner.SetActive(false);
        glow.Owner.SetActive(false);
    }

    /// <summary>Shows how the card is chosen: with its number key, or with the button of the pad that chooses it now, if there is one.</summary>
    public void Name(bool onPad, string padButton)
    {
        if (key == null) return;
        key.Owner.SetActive(!onPad);
        button.Letter.Text = padButton;
        button.Cap.Owner.SetActive(onPad && padButton.Length > 0);
    }

    /// <param name="since">Seconds since the player clicked instead of pressing the key.</param>
    public void PulseKey(float since)
    {
        if (key != null) key.Box.Scale = new(1 + .35f * MathF.Sin(MathF.PI * Math.Clamp(since / PulseSeconds, 0, 1)));
    }

    /// <summary>Stacks the texts, and above them the picture, as large as the room allows.</summary>
    public void StackText()
    {
        if (isFlat)
        {
            StackFrom(0);
            picture.Colour = Colour.White;
            (picture.Box.Position, picture.Box.ExtraSize) = (new(FlatPictureAt - FlatLeft - FlatFieldWidth / 2, -28), new(MaxPictureSize));
            return;
        }
        var room = MathF.Min(MaxPictureSize, Field.ExtraSize.Y - StackFrom(0) - Gap);
        var fitsAbove = picture.Enabled && room >= MinPictureSize;
        var depth = fitsAbove ? StackFrom(room + Gap) : Block.ExtraSize.Y;
        Block.ExtraSize = Block.ExtraSize with { Y = depth };
        picture.Colour = Colour.White.Faded(fitsAbove ? 1 : BackgroundPictureAlpha);
        picture.Box.ExtraSize = new(fitsAbove ? room : BackgroundPictureSize);
        picture.Box.Position = new(0, fitsAbove ? (depth - room) / 2 : 0);
    }

    private float StackFrom(float top)
    {
        var depth = Stack(title, top);
        UiFactory.FitRule(divider, title, 140, 240);
        depth += 6;
        divider.Position = new(0, -(depth + 12));
        depth = Stack(description, depth + 30);
        if (cost.Owner.ActiveSelf) depth = Stack(cost, depth + 14);
        Block.ExtraSize = Block.ExtraSize with { Y = depth };
        return depth;
    }

    private static float Stack(Label text, float depth)
    {
        var height = text.PreferredSizeAt(text.Box.ExtraSize.X).Y;
        (text.Box.Position, text.Box.ExtraSize) = (new(0, -depth), text.Box.ExtraSize with { Y = height });
        return depth + height;
    }
}
