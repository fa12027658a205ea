using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>What a hero has done and what it has earned him: a banner during the run, and two pages in the home village.</summary>
public sealed partial class RoguelikeHUD
{
    private const float ToastSeconds = 3.5f, ToastFade = .3f, LongValueSize = 13;

    private static readonly string[] DeedTabNames = ["DEEDS", "VALOR GIFTS"];

    private readonly Queue<(Deed Deed, int Level, int Valor)> deedQueue = [];
    private readonly Image[] deedTabs = new Image[2];
    private readonly Label[] deedTabLabels = new Label[2];
    private Image deedToast = null!, deedsPlate = null!, deedPager = null!;
    private FadeGroup deedToastGroup = null!;
    private DifficultyEmblem deedToastEmblem = null!;
    private Label deedToastTitle = null!, deedToastRule = null!, deedToastNote = null!, deedsPlateName = null!, deedPageText = null!;
    private float deedToastShownAt = -99;
    private bool homeDeeds;
    private int deedTab, deedPage;

    private int DeedPages => Math.Max(1, ((deedTab == 0 ? DeedCatalog.All.Count : ValorGifts.All.Count) + MaxUpgradeRows - 1) / MaxUpgradeRows);

    public void SelectDeeds(int tab, int page)
    {
        (homeDeeds, deedTab) = (true, tab > 0 ? 1 : 0);
        deedPage = Math.Clamp(page, 0, DeedPages - 1);
        if (aul != null) aul.Focus(0, snap: false);
        RefreshHome();
    }

    private void BuildDeedToast(Box hud)
    {
        deedToast = hud.Plate("DeedToast", Surface.Panel, Top, Top, new(0, -152), new(660, 132), 1.25f);
        deedToast.Frame(UiFactory.Edges.None);
        deedToastGroup = deedToast.Add<FadeGroup>();
        deedToastEmblem = new SceneObject("Emblem", deedToast.Transform).Add<DifficultyEmblem>();
        deedToastEmblem.Box.Place(LeftMiddle, Centre, new(64, 0), new(70));
        deedToastTitle = Line("Title", TextRole.Heading, 34, 20, 30, null);
        deedToastRule = Line("Rule", TextRole.Body, 0, 15, 22, null);
        deedToastNote = Line("Note", TextRole.Body, -34, 15, 22, UiFactory.MutedInk);
        deedToast.Owner.SetActive(false);

        Label Line(string name, TextRole role, float y, float smallest, float size, Colour? colour)
        {
            var line = deedToast.Box.Label(name, "", role, size, LeftMiddle, new(118, y), 510, colour, TextAlignment.Left);
            line.BestFit(smallest);
            return line;
        }
    }

    private void UpdateDeedToast()
    {
        var elapsed = Clock.RealNow - deedToastShownAt;
        if (elapsed >= ToastSeconds && deedQueue.TryDequeue(out var next))
        {
            (deedToastShownAt, elapsed) = (Clock.RealNow, 0);
            LocalizedText.Set(deedToastTitle, "DEED: " + next.Deed.Name);
            LocalizedText.Set(deedToastRule, next.Deed.Rule);
            var metal = RunDifficulty.MetalName(next.Level);
            LocalizedText.SetLiteral(
                deedToastNote, $"{UiLocalization.Text(metal)}  ·  {UiLocalization.Text($"+{next.Valor} valor · spend it in the aul")}");
            deedToastEmblem.SetTier(next.Level, RunDifficulty.Metal(next.Level));
            deedToast.Box.Position = new(0, fallenPlaque.Owner.ActiveSelf ? -420 : -162);
            JuiceKit.PlayChest();
            Log.Info($"[Roguelike] deed toast: {next.Deed.Id} {metal} +{next.Valor}");
        }
        var shown = elapsed < ToastSeconds;
        if (deedToast.Owner.ActiveSelf != shown) deedToast.Owner.SetActive(shown);
        if (shown) deedToastGroup.Alpha = Math.Clamp(MathF.Min(elapsed, ToastSeconds - elapsed) / ToastFade, 0, 1);
    }

    private void BuildDeedsEntry()
    {
        deedsPlate = homePanel.Plate("Deeds", Surface.Card, TopRight, TopRight, new(-40, -20), new(340, 124), 1.25f);
        deedsPlate.Box.Sprite("Gem", skin.Gem, LeftMiddle, new(44, 0), new(28), ValorTint);
        deedsPlateName = deedsPlate.Box.Label(
            "Name", "DEEDS & VALOR", TextRole.Heading, 28, LeftMiddle, new(72, 0), 230, alignment: TextAlignment.Left);
        deedsPlateName.BestFit(16);
        if (!Touch) deedsPlate.Box.Key("4", TopRight, -56, -26, 36);
        deedsPlate.Tappable(() => SelectDeeds(deedTab, deedPage));
    }

    private void BuildDeedsPanelParts()
    {
        for (var i = 0; i < deedTabs.Length; i++)
        {
            var tab = i;
            var plate = deedTabs[i] = upgradePanel.Box.Plate(
                $"Tab{i}", Surface.Card, Top, Top, new(330 * i - 165, -40), new(310, 72), 1.4f);
            deedTabLabels[i] = plate.Box.Label("Name", DeedTabNames[i], TextRole.Caption, 28, Centre, default, 280);
            deedTabLabels[i].BestFit(18);
            plate.Tappable(() => SelectDeeds(tab, 0));
        }
        deedPager = upgradePanel.Box.Plate("Pages", Surface.Panel, Top, Top, new(0, -696), new(680, 68), 1.25f);
        deedPager.Frame(UiFactory.Edges.None);
        deedPageText = deedPager.Box.Label("Page", "", TextRole.Emphasis, 28, Centre, default, 300);
        SelectorArrow(deedPager.Box, 680, 68, right: false, () => TurnDeedPage(-1));
        SelectorArrow(deedPager.Box, 680, 68, right: true, () => TurnDeedPage(1));
        ShowDeedParts(false);
    }

    private void TurnDeedPage(int by)
    {
        deedPage = (deedPage + by + DeedPages) % DeedPages;
        RefreshHome();
    }

    private void ShowDeedParts(bool showing)
    {
        foreach (var tab in deedTabs) tab.Owner.SetActive(showing);
        deedPager.Owner.SetActive(showing);
        upgradeTitle.Owner.SetActive(!showing);
        upgradeRule.Owner.SetActive(!showing);
        // The pager needs room below the last row.
        upgradePanel.Box.Place(RightMiddle, RightMiddle, new(-40, showing ? -50 : -30), new(780, showing ? 780 : 740));
    }

    private void RefreshDeeds(MetaSave save)
    {
        for (var i = 0; i < deedTabs.Length; i++)
        {
            var selected = i == deedTab;
            StoneBronzeUiTheme.Apply(deedTabs[i], selected ? Surface.SelectedCard : Surface.Card);
            deedTabs[i].EdgeScale = 1.4f;
            deedTabLabels[i].Colour = selected ? UiFactory.Chalk : UiFactory.Ink;
        }
        deedPage = Math.Clamp(deedPage, 0, DeedPages - 1);
        LocalizedText.SetLiteral(deedPageText, $"{deedPage + 1} / {DeedPages}");
        var deeds = DeedCatalog.All;
        for (var i = 0; i < MaxUpgradeRows; i++)
        {
            var (row, item) = (upgradeRows[i], deedPage * MaxUpgradeRows + i);
            var used = item < (deedTab == 0 ? deeds.Count : ValorGifts.All.Count);
            row.Plate.Owner.SetActive(used);
            row.Id = "";
            if (!used) continue;
            row.Track.Owner.SetActive(false);
            if (deedTab == 0) DressDeedRow(row, deeds[item], save);
            else DressGiftRow(row, ValorGifts.All[item], save);
        }
    }

    private void DressDeedRow(UpgradeRow row, Deed deed, MetaSave save)
    {
        var entry = save.Deed(deed.Id, create: false);
        var tiers = entry?.Tiers ?? 0;
        var level = DeedCatalog.HighestLevel(tiers);
        List<string> facts = [UiLocalization.Text(deed.Rule)];
        if (deed.Class is { } only) facts.Add(UiLocalization.Text($"{only} only"));
        if (deed.Coop) facts.Add(UiLocalization.Text("co-op"));
        if (deed.SaveNeed > 1 && level < DeedCatalog.Tiers) facts.Add($"{DeedCatalog.Progress(entry, deed)}/{deed.SaveNeed}");
        Describe(row, deed.Id, deed.Name, string.Join("  ·  ", facts));
        for (var i = 0; i < MaxMarks; i++)
        {
            row.Marks[i].Owner.SetActive(i < DeedCatalog.Tiers);
            row.Marks[i].Colour = (tiers >> i & 1) != 0 ? RunDifficulty.Metal(i + 1) : MarkEmpty;
        }
        var emblem = DeedEmblem(row);
        emblem.Owner.SetActive(level > 0);
        if (level > 0) emblem.SetTier(level, RunDifficulty.Metal(level));
        var done = level == DeedCatalog.Tiers;
        Price(row, Surface.MutedCard, canBuy: false, done ? null : $"+{DeedCatalog.Pay(deed, level)}", UiFactory.MutedInk);
    }

    private void DressGiftRow(UpgradeRow row, ValorGift gift, MetaSave save)
    {
        var owned = ValorGifts.Has(save, gift.Id);
        var missing = owned ? null : ValorGifts.MissingRequirement(save, gift);
        var can = ValorGifts.CanUnlock(save, gift.Id);
        var effect = UiLocalization.Text(gift.Effect);
        Describe(row, gift.Id, gift.Name, missing is null ? effect : $"{UiLocalization.Text("Needs: " + missing)}  ·  {effect}");
        for (var i = 0; i < MaxMarks; i++) row.Marks[i].Owner.SetActive(i == 0);
        row.Marks[0].Colour = owned ? UiFactory.Bronze : MarkEmpty;
        if (row.Emblem != null) row.Emblem.Owner.SetActive(false);
        Price(
            row, owned ? Surface.MutedCard : can ? Surface.Primary : Surface.Disabled, can, owned ? null : $"{gift.Cost}",
            can ? StoneBronzeUiTheme.ActionLight : UiFactory.MutedInk);
    }

    private void Describe(UpgradeRow row, string id, string name, string value)
    {
        row.Id = id;
        LocalizedText.Set(row.Name, name);
        LayValue(row, lines: 2);
        LocalizedText.SetLiteral(row.Value, value);
    }

    /// <param name="price">None for what is already won.</param>
    private void Price(UpgradeRow row, Surface surface, bool canBuy, string? price, Colour colour)
    {
        StoneBronzeUiTheme.Apply(row.Buy, surface);
        row.Buy.EdgeScale = 1.5f;
        row.BuyButton.Interactable = canBuy;
        row.CostGem.Owner.SetActive(price is not null);
        row.CostGem.Colour = ValorTint;
        row.Cost.Box.Position = new(price is null ? 0 : 18, 0);
        row.Cost.Colour = colour;
        if (price is null) LocalizedText.Set(row.Cost, "DONE");
        else LocalizedText.SetLiteral(row.Cost, price);
    }

    private static DifficultyEmblem DeedEmblem(UpgradeRow row)
    {
        if (row.Emblem != null) return row.Emblem;
        row.Emblem = new SceneObject("Emblem", row.Plate.Transform).Add<DifficultyEmblem>();
        row.Emblem.Box.Place(TopLeft, Centre, new(174, -64), new(34));
        return row.Emblem;
    }

    private void UnlockGift(string id)
    {
        var save = MetaSave.Current;
        var before = save.Valor;
        if (!ValorGifts.TryUnlock(save, id)) return;
        MetaSave.Persist();
        Log.Info($"[Roguelike] aul gift: {id} for {before - save.Valor} valor ({save.Valor} left)");
        JuiceKit.PlayChest();
        if (aul != null) aul.Celebrate(0);
        RefreshHome();
    }
}
