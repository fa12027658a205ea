namespace Roguelike.Hud;

/// <summary>
/// The layout of the title. On a wide screen the menu is in the middle and the hero in the free quarter at the right. On an upright one
/// the hero stands between the logo and the menu, which is larger there, because the screen may be a phone's.
/// </summary>
internal sealed partial class TitlePanel
{
    private const float MenuWidth = 1000;

    /// <summary>Scale of the menu on an upright screen.</summary>
    private const float UprightScale = 1.35f;

    /// <summary>Margin at both sides of an upright page.</summary>
    private const float Margin = 60;

    /// <summary>Distance of the languages from the right edge of a wide page.</summary>
    private const float CornerMargin = 39.2f;

    /// <summary>Share of the menu's width that each of two buttons side by side takes.</summary>
    private const float Half = .49f;

    /// <summary>The smallest upright page that has room for the menu and the hero.</summary>
    private static readonly Vector2 MinUprightPage = new(1120, 1950);

    /// <summary>Size of the notice, unless a small window leaves it less width.</summary>
    private static readonly Vector2 NoticeSize = new(420, 108);

    private static readonly Vector4 FullArea = new(0, 0, 1, 1);

    /// <summary>Arranges the title for the shape of the screen, clear of its notches.</summary>
    /// <param name="area">Left, lower, right and upper edge of the part of the screen that can be seen, as shares.</param>
    public void Layout(Vector4 area)
    {
        Root.Get<Image>()!.Enabled = !Screen.IsPortrait;
        // Beside the logo, a tablet's wide screen has no room for a row.
        languages.Arrange(inColumn: Touch && !Screen.IsPortrait && Root.Size.X / 2 < 900);
        if (Screen.IsPortrait) ArrangeUpright(area);
        else ArrangeWide(area);
        Frame();
    }

    private void ArrangeWide(Vector4 area)
    {
        // In a squarer window the menu grows, and leaves room for the buttons in the corner.
        var growth = Touch ? 1 : Root.FillHeight(1.18f);
        Cover(page, FullArea, growth);
        Cover(safe, area, 1 / growth);
        Put(head, Anchor.Middle, default);
        ArrangeMenu(Anchor.Middle, 0, 1);
        if (Touch)
        {
            // On a phone's screen the languages are as large as there is room beside the logo.
            var row = languages.Row;
            row.Scale = new(Math.Clamp((Root.Size.X / 2 - 600) / row.ExtraSize.X, 1, 1.4f));
            Put(row, Anchor.TopRight, -(new Vector2(62, 40) + row.Scale * row.ExtraSize / 2));
        }
        else Put(languages.Row, Anchor.TopRight, new(-CornerMargin - languages.Row.ExtraSize.X / 2, -50));
        Put(version.Box, Anchor.BottomRight, new(-56, 36));
        // A menu that has grown leaves only the room below the logo's left end.
        if (growth > 1) PlaceNotice(Anchor.Left, new(18, 226), new(290, 150));
        else PlaceNotice(Anchor.TopLeft, new(24, -24), NoticeSize);
        // The account's button, if there is one, has the corner to itself.
        if (account != null) account.Place(Anchor.BottomLeft, Anchor.BottomLeft, new(40, 32), new(320, 90));
        if (party is not var (corner, match, join)) return;
        corner.Place(Anchor.BottomLeft, Anchor.BottomLeft, account == null ? new(24) : new(40, 138), new(300, 196)).Scale = Vector2.One;
        match.Place(Anchor.Top, Anchor.Top, default, new(300, 68));
        join.Place(Anchor.Bottom, Anchor.Bottom, default, new(300, 112));
    }

    private void ArrangeUpright(Vector4 area)
    {
        var room = Root.Size * new Vector2(area.Z - area.X, area.W - area.Y);
        Cover(page, area, MathF.Min(room.X / MinUprightPage.X, room.Y / MinUprightPage.Y));
        Cover(safe, FullArea, 1);
        var languageRow = UprightScale * languages.Row.ExtraSize;
        var strip = languageRow.Y + 32;
        Put(languages.Row, Anchor.TopRight, new(-Margin - languageRow.X / 2, -strip / 2));
        if (account != null) account.Place(Anchor.TopLeft, Anchor.Left, new(Margin, -strip / 2), new(320, languageRow.Y));
        Put(version.Box, Anchor.TopLeft, new((account == null ? Margin : Margin + 340) + version.PreferredSize.X, -strip / 2));
        Put(head, Anchor.Top, new(0, -strip - 500));
        PlaceNotice(Anchor.TopLeft, new(Margin, -strip - 460), NoticeSize);
        ArrangeMenu(Anchor.Bottom, Touch ? 729 : 787, UprightScale);
        if (party is not var (row, match, join)) return;
        row.Place(Anchor.Bottom, Anchor.Bottom, new(0, 24), new(menu.ExtraSize.X, 112)).Scale = new(UprightScale);
        match.Fill().SpanWidth(0, Half);
        join.Fill().SpanWidth(1 - Half, 1);
    }

    /// <param name="scale">Scale of the menu. Its width shrinks by as much, so that it still fits.</param>
    private void ArrangeMenu(Vector2 anchor, float y, float scale)
    {
        Put(menu, anchor, new(0, y));
        (menu.ExtraSize, menu.Scale, languages.Row.Scale) = (new(MenuWidth / scale, 0), new(scale), new(scale));
        // The legend needs the whole width, so it isn't enlarged.
        if (legend != null) legend.Scale = new(1 / scale);
        // Enlarged letters, and those on a phone held sideways, need nearly all the room between the arrows.
        var (emblem, width, shift) = Touch || scale > 1 ? (.19f, .62f, .055f) : (.25f, .5f, .04f);
        difficulty.Emblem.Box.Place(new(emblem, .5f), Anchor.Middle, default, new(.78f * SelectorSize.Y));
        difficulty.Selector.SpanTexts(width, shift);
        if (!Touch) return;
        // On one line the longest notes would be too small to read on an upright phone.
        var line = scale > 1 ? SecondLine : 0;
        difficulty.Selector.AddLine(SelectorSize.Y, line);
        difficulty.Selector.Slab.Position = new(0, DifficultyY + line / 2);
        heroClass.Position = new(0, ClassY + line);
    }

    /// <summary>Turns the camera so that the hero stands in the room that the menu leaves free.</summary>
    private void Frame()
    {
        var view = Find.First<ThirdPersonCamera>(includeInactive: true);
        if (view == null) return;
        // Once the title is hidden, all three are 0, and the camera has its usual place.
        float lowered = 0, aside = 0, below = 0;
        if (Root.Owner.Active && Screen.IsPortrait)
        {
            lowered = 32;
            // The wider an upright page, the further the camera looks past the hero, so that his kin are seen whole or not at all.
            aside = 18 * Screen.Size.X / Screen.Size.Y - 6;
            below = 13.3f;
        }
        else if (Root.Owner.Active)
        {
            lowered = 25;
            aside = 30;
        }
        view.LoweredAngle = lowered;
        view.AsideAngle = aside;
        view.BelowAngle = below;
        // The title is never shown from the place that the camera had for another page or another shape of the screen.
        if (Root.Owner.Active) view.SnapBehindTarget();
    }

    private void PlaceNotice(Vector2 anchor, Vector2 position, Vector2 size)
    {
        noticePlate.Place(anchor, Anchor.TopLeft, position, size);
        notice.Box.ExtraSize = size - new Vector2(50, 24);
    }

    private static void Put(Box box, Vector2 anchor, Vector2 position) => (box.AnchorLow, box.AnchorHigh, box.Position) = (anchor, anchor, position);

    /// <summary>Lays a page over a part of its parent, with its contents scaled.</summary>
    private void Cover(Box box, Vector4 area, float scale)
    {
        box.Fill().Span(new(area.X, area.Y), new(area.Z, area.W));
        box.Scale = new(scale);
        box.ExtraSize = box.Size * (1 / scale - 1);
    }
}
