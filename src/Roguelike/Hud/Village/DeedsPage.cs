using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>The village's page of deeds, and of the gifts that are paid with the valor earned by them.</summary>
internal sealed class DeedsPage
{
    private static readonly string[] TabNames = ["DEEDS", "VALOR GIFTS"];

    private readonly UpgradeRow[] rows;
    private readonly Image[] tabs;
    private readonly Label[] tabNames;
    private readonly Image pager;
    private readonly Label pageText;
    private int tab, page;

    /// <param name="refresh">Called when another tab or page is to be shown.</param>
    public DeedsPage(Box panel, UpgradeRow[] rows, Action refresh)
    {
        this.rows = rows;
        tabs = [.. TabNames.Select((_, i) =>
            panel.Plate($"Tab{i}", PlateKind.Card, Anchor.Top, Anchor.Top, new(330 * i - 165, -40), new(310, 72), 1.4f))];
        tabNames = [.. tabs.Select((plate, i) =>
            plate.Box.Label("Name", TabNames[i], TextRole.Caption, 28, Anchor.Middle, default, 280).BestFit(18))];
        for (var i = 0; i < tabs.Length; i++)
        {
            var chosen = i;
            tabs[i].Tappable(() =>
            {
                Select(chosen, 0);
                refresh();
            });
        }
        pager = panel.Plate(
            "Pages", PlateKind.Panel, Anchor.Top, Anchor.Top, new(0, UpgradeRow.PlaceOf(rows.Length) + 4), new(UpgradeRow.Width, 68), 1.25f);
        pager.Frame(UiFactory.Edges.None);
        pageText = pager.Box.Label("Page", "", TextRole.Emphasis, 28, Anchor.Middle, default, 300);
        foreach (var right in (ReadOnlySpan<bool>)[false, true])
            pager.Box.SelectorArrow(68, right, () =>
            {
                page = (page + (right ? 1 : -1) + Pages) % Pages;
                refresh();
            });
        Hide();
    }

    private int Items => tab == 0 ? DeedCatalog.All.Count : ValorGifts.All.Count;

    private int Pages => Math.Max(1, (Items + rows.Length - 1) / rows.Length);

    public void Select(int chosenTab, int chosenPage)
    {
        tab = chosenTab > 0 ? 1 : 0;
        page = Math.Clamp(chosenPage, 0, Pages - 1);
    }

    public void Hide()
    {
        foreach (var plate in tabs) plate.Owner.SetActive(false);
        pager.Owner.SetActive(false);
    }

    public void Show(MetaSave save)
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].Owner.SetActive(true);
            StoneBronzeUiTheme.Apply(tabs[i], i == tab ? PlateKind.SelectedCard : PlateKind.Card);
            tabs[i].EdgeScale = 1.4f;
            tabNames[i].Colour = i == tab ? UiFactory.Chalk : UiFactory.Ink;
        }
        pager.Owner.SetActive(true);
        LocalizedText.SetLiteral(pageText, $"{page + 1} / {Pages}");
        for (var i = 0; i < rows.Length; i++)
        {
            var item = page * rows.Length + i;
            if (item >= Items) rows[i].Hide();
            else if (tab == 0) Dress(rows[i], DeedCatalog.All[item], save);
            else Dress(rows[i], ValorGifts.All[item], save);
        }
    }

    private static void Dress(UpgradeRow row, Deed deed, MetaSave save)
    {
        var entry = save.Deed(deed.Id, create: false);
        var tiers = entry?.Tiers ?? 0;
        var level = DeedCatalog.HighestLevel(tiers);
        List<string> facts = [UiLocalization.Text(deed.Rule)];
        if (deed.Class is { } requiredClass) facts.Add(UiLocalization.Text($"{requiredClass} only"));
        if (deed.Coop) facts.Add(UiLocalization.Text("co-op"));
        if (deed.SaveNeed > 1 && level < DeedCatalog.Tiers) facts.Add($"{DeedCatalog.Progress(entry, deed)}/{deed.SaveNeed}");
        row.Show(deed.Id, deed.Name, string.Join(MenuParts.Separator, facts), lines: 2);
        row.ShowMarks(DeedCatalog.Tiers, mark => (tiers >> mark & 1) != 0 ? RunDifficulty.Metal(mark + 1) : null);
        row.ShowTier(level);
        row.ShowPrice(
            level == DeedCatalog.Tiers ? null : $"+{DeedCatalog.Pay(deed, level)}", MenuParts.ValorTint, PlateKind.MutedCard, canPay: false);
    }

    private static void Dress(UpgradeRow row, ValorGift gift, MetaSave save)
    {
        var owned = ValorGifts.Has(save, gift.Id);
        var missing = owned ? null : ValorGifts.MissingRequirement(save, gift);
        var canUnlock = ValorGifts.CanUnlock(save, gift.Id);
        var effect = UiLocalization.Text(gift.Effect);
        row.Show(gift.Id, gift.Name, missing is null ? effect : $"{UiLocalization.Text("Needs: " + missing)}{MenuParts.Separator}{effect}", lines: 2);
        row.ShowMarks(1, _ => owned ? UiFactory.Bronze : null);
        row.ShowPrice(
            owned ? null : $"{gift.Cost}", MenuParts.ValorTint,
            owned ? PlateKind.MutedCard : canUnlock ? PlateKind.Primary : PlateKind.Disabled, canUnlock);
    }
}
