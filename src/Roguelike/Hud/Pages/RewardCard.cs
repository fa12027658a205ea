using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>
/// One card of the three that a hoard offers. On a wide screen it is tall, with the picture above the texts. On an upright screen, where
/// the cards lie one below the other, it is flat, with the picture beside them.
/// </summary>
internal sealed class RewardCard
{
    /// <summary>Size of the picture. On a tall card it shrinks if the texts leave less room.</summary>
    private const float MaxPictureSize = 158;

    /// <summary>With less room than this above the texts, a tall card's picture lies behind them, larger and faint.</summary>
    private const float MinPictureSize = 62;

    private const float BackgroundPictureSize = 290, BackgroundPictureAlpha = .16f;

    /// <summary>Size of a tall card.</summary>
    private const float Width = 380, Height = 520;

    /// <summary>Margin at both sides of a tall card's texts.</summary>
    private const float SideMargin = 30;

    /// <summary>From the upper edge of a tall card to the middle of the ribbon that names its rarity.</summary>
    private const float RibbonAt = 55;

    private const float RibbonHeight = 42;

    /// <summary>From the lower edge of a tall card to the middle of the key that takes it. Flat cards are tapped, and have no keys.</summary>
    private const float KeyAt = 58;

    private const float KeySize = 48;

    /// <summary>Gap between the ribbon, the picture, the texts and the key of a tall card.</summary>
    private const float Gap = 8;

    /// <summary>From the upper edge of a tall card to the room for its picture and texts, which reaches down to the key.</summary>
    private const float RoomTop = RibbonAt + RibbonHeight / 2 + Gap;

    private const float RoomWidth = Width - 2 * SideMargin, RoomHeight = Height - RoomTop - (KeyAt + KeySize / 2 + Gap);

    /// <summary>Size of a flat card.</summary>
    private const float FlatWidth = 684, FlatHeight = 328;

    /// <summary>Margins of a flat card's texts: at the left, where the picture and the ribbon are, and at the right.</summary>
    private const float FlatLeft = 264, FlatRight = 36;

    /// <summary>Margin above a flat card's texts, and below them.</summary>
    private const float FlatTop = 22;

    private const float FlatRoomWidth = FlatWidth - FlatLeft - FlatRight;

    /// <summary>From the left edge of a flat card to the middle of its ribbon.</summary>
    private const float FlatRibbonAt = 140;

    /// <summary>From the left edge of a flat card to the middle of its picture.</summary>
    private const float FlatPictureAt = 138;

    /// <summary>Size of the description, and the one to which it shrinks where a tall card would otherwise lose its picture.</summary>
    private const float DescriptionSize = 22, SmallDescriptionSize = 20;

    /// <summary>Size of the title, and the share of it to which the title shrinks if it then fits on one line.</summary>
    private const float TitleSize = 30, SmallestTitle = .79f;

    private readonly Image glow, ribbon, picture;
    private readonly UlmarUiSkin skin;
    private readonly Box divider;
    private readonly Label rarity, title, description, cost;
    private readonly Image? key;
    private readonly (Image Cap, Label Letter) button;
    private string name = "";
    private bool isFlat;

    /// <param name="glows">Layer behind all cards, for the glow of this one.</param>
    /// <param name="choose">Called when the card is tapped. Null where keys and buttons choose.</param>
    public RewardCard(Box place, Box glows, UlmarUiSkin skin, int slot, Action? choose)
    {
        this.skin = skin;
        glow = glows.Sprite("FxGlow", skin.GlowSoft, Anchor.Middle, default, default);
        var plate = place.Plate($"Option{slot + 1}", PlateKind.Card, Anchor.Middle, Anchor.Middle, default, default);
        plate.Frame(UiFactory.Edges.All);
        Root = plate.Box;
        ribbon = Root.Plate("Ribbon", PlateKind.Note, Anchor.Top, Anchor.Middle, default, new(210, RibbonHeight), 3);
        rarity = ribbon.Box.Label("Rarity", "", TextRole.Caption, 18, UiFactory.Chalk);
        rarity.Style = rarity.Style with { Wraps = false };
        rarity.Box.Fill(new(0, 1), default);
        Room = new SceneObject("Field", plate.Transform).Add<Box>().Place(Anchor.TopLeft, Anchor.TopLeft, default, default);
        picture = Room.Sprite("Picture", null, Anchor.Middle, default, new(MaxPictureSize));
        Texts = new SceneObject("Block", Room.Transform).Add<Box>().Place(Anchor.Middle, Anchor.Middle, default, default);
        title = Text("Title", TextRole.Heading, TitleSize, UiFactory.Ink);
        divider = Texts.Rule("Divider", Anchor.Top, default, 220);
        description = Text("Description", TextRole.Body, DescriptionSize, UiFactory.Ink);
        cost = Text("Cost", TextRole.Body, 21, UiFactory.Blood);
        if (choose is null)
        {
            button = Root.KeyCap("Ⓐ", Anchor.Bottom, -KeySize / 2, KeyAt, KeySize, onPad: true);
            key = Root.KeyCap($"{slot + 1}", Anchor.Bottom, -KeySize / 2, KeyAt, KeySize).Cap;
        }
        else plate.Tappable(choose).TakesFocus = false;

        Label Text(string name, TextRole role, float size, Colour colour)
        {
            var text = Texts.Label(name, "", role, size, colour, TextAlignment.Top);
            text.Box.Place(Anchor.Top, Anchor.Top, default, default);
            return text;
        }
    }

    public Box Root { get; }

    /// <summary>The room for the texts, and on a tall card for the picture as well. <see cref="Texts"/> lies in its middle.</summary>
    public Box Room { get; }

    /// <summary>The texts one below the other, and above them the free height for the picture if it fits there.</summary>
    public Box Texts { get; }

    /// <summary>Lays out the card at a place of the panel. A flat card has its picture beside the texts instead of above them.</summary>
    public void Arrange(bool flat, Vector2 position)
    {
        isFlat = flat;
        if (flat)
        {
            glow.Box.Place(Anchor.Middle, Anchor.Middle, position, new(1800, 1000));
            Root.ExtraSize = new(FlatWidth, FlatHeight);
            ribbon.Box.Position = new(FlatRibbonAt - FlatWidth / 2, -58);
            ribbon.Box.Scale = new(.88f);
            Room.Place(Anchor.TopLeft, Anchor.TopLeft, new(FlatLeft, -FlatTop), new(FlatRoomWidth, FlatHeight - 2 * FlatTop));
        }
        else
        {
            glow.Box.Place(Anchor.Middle, Anchor.Middle, position, new(1200, 1500));
            Root.ExtraSize = new(Width, Height);
            ribbon.Box.Position = new(0, -RibbonAt);
            ribbon.Box.Scale = Vector2.One;
            Room.Place(Anchor.TopLeft, Anchor.TopLeft, new(SideMargin, -RoomTop), new(RoomWidth, RoomHeight));
        }
        // Only the widths are set here. The heights follow from the texts.
        var width = Room.ExtraSize.X;
        Texts.ExtraSize = new(width, 0);
        title.Box.ExtraSize = new(width - (flat ? 4 : 30), 0);
        description.Box.ExtraSize = cost.Box.ExtraSize = new(width - (flat ? 8 : 34), 0);
        StackTexts();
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
        name = choice.Label;
        title.Colour = style.Accent;
        LocalizedText.Set(description, choice.Description);
        LocalizedText.Set(cost, choice.Cost);
        cost.Owner.SetActive(choice.Cost.Length > 0);
        StackTexts();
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
    public void ShowKey(bool onPad, string padButton)
    {
        if (key == null) return;
        key.Owner.SetActive(!onPad);
        button.Letter.Text = padButton;
        button.Cap.Owner.SetActive(onPad && padButton.Length > 0);
    }

    /// <summary>
    /// Places the texts one below the other, and the picture: beside them on a flat card, above them on a tall one, as large as the room
    /// allows. Called again whenever a text has changed.
    /// </summary>
    public void StackTexts()
    {
        FitTitle();
        if (isFlat)
        {
            StackTextsBelow(0);
            picture.Colour = Colour.White;
            picture.Box.Position = new(FlatPictureAt - FlatLeft - FlatRoomWidth / 2, -28);
            picture.Box.ExtraSize = new(MaxPictureSize);
            return;
        }
        var pictureSize = RoomForPicture(DescriptionSize);
        if (pictureSize < MinPictureSize) pictureSize = RoomForPicture(SmallDescriptionSize);
        if (picture.Enabled && pictureSize >= MinPictureSize)
        {
            var height = StackTextsBelow(pictureSize + Gap);
            picture.Colour = Colour.White;
            picture.Box.ExtraSize = new(pictureSize);
            picture.Box.Position = new(0, (height - pictureSize) / 2);
        }
        else
        {
            RoomForPicture(DescriptionSize);
            picture.Colour = Colour.White.Faded(BackgroundPictureAlpha);
            picture.Box.ExtraSize = new(BackgroundPictureSize);
            picture.Box.Position = default;
        }
    }

    /// <summary>
    /// Returns the size that a tall card's picture can have above a description of this size. Places the texts without it, to learn how
    /// much room they leave.
    /// </summary>
    private float RoomForPicture(float descriptionSize)
    {
        description.Style = description.Style with { Size = descriptionSize };
        return MathF.Min(MaxPictureSize, MathF.Floor(Room.ExtraSize.Y - StackTextsBelow(0) - Gap));
    }

    /// <summary>
    /// Shrinks a title that is a little too long for one line, since the second line would hold a single word. A longer one that names an
    /// ability has that name on a line of its own.
    /// </summary>
    private void FitTitle()
    {
        var text = UiLocalization.Text(name);
        if (!Fits(text)) Fits(text.Replace(": ", ":\n", StringComparison.Ordinal));

        bool Fits(string lines)
        {
            LocalizedText.SetLiteral(title, lines);
            title.Style = title.Style with { Size = TitleSize };
            var share = MathF.Min(.99f * title.Box.ExtraSize.X / title.PreferredSize.X, 1);
            if (share < SmallestTitle) return false;
            title.Style = title.Style with { Size = share * TitleSize };
            return true;
        }
    }

    /// <summary>Places the texts below a free height. Returns the height of both together, which <see cref="Texts"/> now has.</summary>
    private float StackTextsBelow(float free)
    {
        const float titleGap = 6, dividerRoom = 30, dividerMiddle = 12, costGap = 14;
        var depth = Place(title, free) + titleGap;
        UiFactory.FitRule(divider, title, 140, 240);
        divider.Position = new(0, -(depth + dividerMiddle));
        depth = Place(description, depth + dividerRoom);
        if (cost.Owner.ActiveSelf) depth = Place(cost, depth + costGap);
        Texts.ExtraSize = Texts.ExtraSize with { Y = depth };
        return depth;
    }

    /// <summary>Places a text at a depth, as high as its lines need at its width. Returns the depth of its lower edge.</summary>
    private static float Place(Label text, float depth)
    {
        var height = text.PreferredSizeAt(text.Box.ExtraSize.X).Y;
        text.Box.Position = new(0, -depth);
        text.Box.ExtraSize = text.Box.ExtraSize with { Y = height };
        return depth + height;
    }
}
