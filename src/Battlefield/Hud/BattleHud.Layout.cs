namespace Battlefield.Hud;

// Where each part stands on screens of any shape.
public sealed partial class BattleHud
{
    private const float HandleWidth = 230, HandleHeight = 100;

    /// <summary>Real seconds after the shop has opened in which a press where its handle was still closes it.</summary>
    private const float HandleGraceSeconds = 1.5f;

    /// <summary>Lays out the interface for a screen of a size in pixels.</summary>
    public void Lay(int width, int height)
    {
        var (portrait, isSingleRow) = (width < height, CommandDockLayout.UsesSingleRow(width, height));
        canvas.ReferenceSize = new(portrait ? 1080 : 1536);
        var bottomInset = CommandDockLayout.BottomInset(width, height);
        root.Fill(new(0, bottomInset), default);
        var page = root.Size;
        var scale = Scale = MathF.Min(width, height) / 1080f * canvas.Box.Size.X / width;
        LayTop(portrait, scale, page);

        var isShopOpen = isSingleRow || TrayOpen;
        var dockHeight = CommandDockLayout.Height(width, height, isShopOpen);
        dockBackground.Box.Place(default, default, new(0, -bottomInset), new(page.X, dockHeight + 4 + bottomInset));
        dock.Place(default, default, default, new(page.X, dockHeight));
        var sideInset = CommandDockLayout.SideInset(page.X);
        var recruitsSize = Recruits.Lay(portrait);
        if (isSingleRow) Recruits.Box.Place(Anchor.Left, Anchor.Left, new(sideInset, 0), recruitsSize);
        else Recruits.Box.Place(Anchor.Bottom, Anchor.Top, new(0, dockHeight - (portrait ? 20 : CommandDockLayout.Gap)), recruitsSize);
        LayShop(width, height, isShopOpen, dockHeight, sideInset);
        LayAbilities(dockHeight + 32);
        handle.Owner.SetActive(!isSingleRow && onlookerNotice == null);
        handle.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, dockHeight - 2), new(HandleWidth, HandleHeight));
        chevron.Box.Rotation = isShopOpen ? 180 : 0;
        if (onlookerNotice != null)
        {
            onlookerNotice.Place(Anchor.Bottom, Anchor.Bottom, new(0, Margin), new(880, 92));
            onlookerNotice.Scale = new(scale);
        }
        LayNotice(portrait, scale, bottomInset + dockHeight + (isSingleRow ? 28 : HandleHeight + 24), page.X);
        var noticeTop = notice.Get<Box>()!.Position.Y + notice.Get<Box>()!.ExtraSize.Y * scale - bottomInset;
        Running.Lay(page, Margin + Corner.Size.Y * scale, noticeTop, portrait ? 1.2f : 1.64f);
    }

    /// <summary>Opens or closes the shop, and moves what stands above it.</summary>
    private void ToggleShop()
    {
        var (recruitsBefore, handleBefore, abilitiesBefore, shopBefore) =
            (Recruits.Box.Position, handle.Box.Position, abilities.Position, Shop.Box.Position);
        TrayOpen = !TrayOpen;
        Lay(Screen.Width, Screen.Height);
        GlideAnimation.From(Recruits.Box, recruitsBefore);
        GlideAnimation.From(handle.Box, handleBefore);
        GlideAnimation.From(abilities, abilitiesBefore);
        // A shop that opens rises from below its place.
        GlideAnimation.From(Shop.Box, TrayOpen ? Shop.Box.Position - new Vector2(0, Shop.Box.Size.Y) : shopBefore);
        formerHandle.Box.Place(Anchor.Bottom, Anchor.Bottom, handleBefore, new(HandleWidth, HandleHeight));
        formerHandle.Owner.SetActive(TrayOpen);
        forgetting?.Stop();
        forgetting = TrayOpen ? root.Run(ForgetHandle()) : null;
    }

    /// <summary>
    /// Forgets after a moment where the handle was. Until then a tap there closes the shop again, since the player would otherwise buy
    /// what now lies there.
    /// </summary>
    private IEnumerator<Wait> ForgetHandle()
    {
        yield return Wait.RealSeconds(HandleGraceSeconds);
        formerHandle.Owner.SetActive(false);
    }

    /// <summary>Places the plates at the top in one line, each high enough for a thumb on any screen.</summary>
    private void LayTop(bool portrait, float scale, Vector2 page)
    {
        Corner.Box.Place(new(0, 1), new(0, 1), new(Margin, -Margin), Corner.Size);
        Corner.Box.Scale = new(scale);
        var buttonScale = portrait ? 1 : .8f;
        // In landscape the buttons' block stands further in, and its row reaches back to the margin that everything else keeps.
        var overhang = portrait ? 0 : 56;
        Buttons.Box.Place(Vector2.One, Vector2.One, new(-Margin - overhang, -Margin), default);
        Buttons.Box.Scale = new(buttonScale);
        Buttons.Lay(scale / buttonScale, overhang / buttonScale);
        Vector2 size = new(220, 104);
        var gap = 24 * scale;
        var buttons = TopButtons.Width * scale;
        var fitsBeside = !portrait && page.X - 2 * Margin - buttons - 2 * gap >= (Corner.Size.X + size.X) * scale;
        Vector2 corner = fitsBeside ? new(-Margin - buttons - gap, -Margin) : new(-Margin, -Margin - TopButtons.Side * scale - gap);
        help.Box.Place(Vector2.One, Vector2.One, corner, size);
        help.Box.Scale = new(scale);
    }

    /// <summary>
    /// Places the notices at the left. On an upright screen they take two lines beside the abilities, since in the middle they would
    /// lie over the village's gate.
    /// </summary>
    private void LayNotice(bool portrait, float scale, float bottom, float pageWidth)
    {
        // They must not cover the cross beside the ability that is being aimed, either.
        var abilityWidth = portrait ? AbilityButton.Side + AbilityButton.CrossReach + Margin : 0;
        var box = notice.Get<Box>()!;
        box.Place(default, default, new(Margin, bottom), new(MathF.Min(860, (pageWidth - abilityWidth - 2 * Margin) / scale), portrait ? 136 : 92));
        box.Scale = new(scale);
    }

    private void LayAbilities(float bottom)
    {
        const float gap = 10, step = AbilityButton.Side + gap;
        abilities.Place(new(1, 0), new(1, 0), new(-Margin, bottom), new(AbilityButton.Side, step * Abilities.Count + gap));
        for (var i = 0; i < Abilities.Count; i++)
            Abilities[i].Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, gap + i * step), new(AbilityButton.Side));
    }

    private void LayShop(int width, int height, bool isOpen, float dockHeight, float sideInset)
    {
        Shop.Box.Owner.SetActive(isOpen);
        if (!isOpen) return;
        var trayHeight = PurchaseTray.Height(width, height);
        var (isSingleRow, dockWidth) = (CommandDockLayout.UsesSingleRow(width, height), dock.Size.X);
        const float widest = 1800;
        var sideMargin = width < height ? 0 : MathF.Max(0, (dockWidth - widest) / 2);
        var (left, right) = isSingleRow
            ? (sideInset + Recruits.Width + CommandDockLayout.Gap, sideInset)
            : (sideMargin, sideMargin);
        var bottom = isSingleRow ? (dockHeight - trayHeight) / 2 : 0;
        Shop.Box.Place(default, default, new(left, bottom), new(dockWidth - left - right, trayHeight));
        Shop.Lay(width, height, right);
    }
}
