using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>The buttons at the map's upper edge, sized for thumbs on phones and for a mouse elsewhere.</summary>
public sealed class CornerActions
{
    private const float Margin = 12;

    private readonly Box? header;
    private readonly bool mobile, hasAccounts;
    private readonly StoneBronzeOrnament ornament;
    private float density;

    /// <param name="header">Header of a tall screen, which holds the ranking button and pushes the others down; null on a wide one.</param>
    /// <param name="hasAccounts">Whether the corner belongs to the account button, so that the back button must stand elsewhere.</param>
    public CornerActions(Box canvas, Box? header, bool mobile, bool hasAccounts)
    {
        (this.header, this.mobile, this.hasAccounts) = (header, mobile, hasAccounts);
        Back = canvas.Button("Back", "Back", PlateKind.Card, 18);
        Account = canvas.Button("SIGN IN", "SIGN IN", PlateKind.Card, 18);
        Arena = canvas.Button("ARENA", "ARENA", PlateKind.Card, 18);
        Ranked = canvas.Button("RANKING", "RANKING", PlateKind.Card, 18);
        ornament = Ranked.Get<Box>()!.Motif("Vessel", StoneBronzeOrnament.Motif.PrizeVessel, StoneBronzeUiTheme.Bronze);
        Languages = LanguageSelector.Build(canvas);
        // Both stay hidden until there is an account service to use them with.
        foreach (var button in (ReadOnlySpan<Button>)[Account, Ranked]) button.Owner.SetActive(false);
    }

    /// <summary>Leads to the main menu, since phones have no Escape key.</summary>
    public Button Back { get; }

    public Button Account { get; }

    public Button Arena { get; }

    public Button Ranked { get; }

    public LanguageSelector Languages { get; }

    /// <summary>Places all buttons for a screen of this size.</summary>
    /// <param name="safe">Left, bottom, width and height of the part that no notch covers, in pixels.</param>
    public void Apply(float width, float height, Vector4 safe)
    {
        var hasLargeButtons = width < height || mobile;
        density = MapMeasures.Density(width, height, mobile);
        float margin = Margin * density, top = safe.Y + safe.W - margin, right = safe.X + safe.Z;
        var size = (hasLargeButtons ? new Vector2(128, 48) : new(112, 40)) * density;
        var rankedSize = new Vector2(112, 76) * density;
        Vector2 rankedCorner = new(right - margin - rankedSize.X, top - size.Y - 8 * density - rankedSize.Y);
        if (header != null)
        {
            var (low, high) = header.OnScreen();
            var unit = (high.Y - low.Y) / 108;
            top = MathF.Min(top, low.Y - margin);
            (rankedCorner, rankedSize) = (new(high.X - 200 * unit, low.Y + 8 * unit), new Vector2(188, 92) * unit);
        }
        var (fontSize, gap, languageLeft) = (hasLargeButtons ? 18 : 15, 8 * density, safe.X + safe.Z / 2 - 32 * density);
        Vector2 backCorner = new(safe.X + margin, top - size.Y), backSize = size;
        PlaceButton(Account, backCorner, size, fontSize);
        if (hasAccounts && header != null) backCorner.Y -= size.Y + gap;
        else if (hasAccounts)
        {
            // A second row in this corner could lie over the route. So the button stands beside the account's, or below the ranking's
            // if there is no room.
            backSize.X = 100 * density;
            var besideAccount = backCorner.X + size.X + gap;
            backCorner = besideAccount + backSize.X < languageLeft
                ? backCorner with { X = besideAccount }
                : rankedCorner + new Vector2(rankedSize.X - backSize.X, -size.Y - gap);
        }
        PlaceButton(Back, backCorner, backSize, fontSize);
        PlaceButton(Arena, new(right - margin - size.X, top - size.Y), size, fontSize);
        PlaceButton(Languages.Toggle, new(languageLeft, top - size.Y), new(64 * density, size.Y), hasLargeButtons ? 13 : 12, 4);
        PlaceButton(Ranked, rankedCorner, rankedSize, rankedSize.Y * .25f / density);
        PlaceOrnament();
    }

    /// <param name="lowerLeft">Lower left corner of the button, in pixels like its size.</param>
    private void PlaceButton(Button button, Vector2 lowerLeft, Vector2 size, float fontSize, float inset = 10)
    {
        var box = button.Get<Box>()!;
        var scale = box.Parent!.ToScreen.M11;
        box.Place(default, default, default, size / scale);
        box.MoveTo(lowerLeft);
        if (button.Target is Image plate) plate.EdgeScale = scale * 3 / density;
        var caption = button.Owner.GetInChildren<Label>(includeInactive: true)!;
        var (scaledFontSize, textInset) = (fontSize * density / scale, new Vector2(inset, 7) * density / scale);
        caption.Style = caption.Style with { Size = scaledFontSize, SmallestSize = .9f * scaledFontSize };
        caption.Box.Fill(textInset, textInset);
    }

    /// <summary>Places the prize above the word on the ranking button.</summary>
    private void PlaceOrnament()
    {
        var height = Ranked.Get<Box>()!.ExtraSize.Y;
        ornament.Box.Place(new(.5f, 1), new(.5f, 1), new(0, -.15f * height), new(.4f * height));
        var word = Ranked.Owner.GetInChildren<Label>(includeInactive: true)!;
        word.Style = word.Style with { Alignment = TextAlignment.Bottom };
        word.Box.Fill(new(10, .13f * height), new(10, 0));
    }
}
