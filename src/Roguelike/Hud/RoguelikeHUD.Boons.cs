using System.Text;
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The map of this act and the list of all boons, over a run that waits meanwhile.</summary>
public sealed partial class RoguelikeHUD
{
    private const string Hold = "boons";
    private const float ScrollSpeed = 600;

    private static int boonsOpenUntilFrame = -1;

    private Box boonsView = null!;
    private ScrollView boonsScroll = null!;
    private Label boonsText = null!, mapTabLabel = null!, upgradesTabLabel = null!;
    private RouteMapView panelMap = null!, routeMap = null!;
    private bool mapTab = true;
    private int playingSince = -1;
    private (bool Locked, bool Visible) cursorBefore;

    /// <summary>Also through the frame in which it closes, so that the key which closed it does nothing else.</summary>
    public static bool BoonsViewOpen => boonsOpenUntilFrame >= Clock.Frame;

    public void ToggleBoons()
    {
        if (boonsView.Owner.ActiveSelf) CloseBoons();
        else OpenBoons(map: false);
    }

    public void OpenBoons(bool map)
    {
        if (game.State != RunState.Playing || rewardChoose is not null || boonsView.Owner.ActiveSelf) return;
        SelectTab(map);
        boonsView.Owner.SetActive(true);
        boonsScroll.Position = 1;
        boonsOpenUntilFrame = int.MaxValue;
        if (!RoguelikeNetworkManager.IsNetworkActive) GameTime.Hold(Hold, true);
        if (Touch) return;
        cursorBefore = (Cursor.Locked, Cursor.Visible);
        (Cursor.Locked, Cursor.Visible) = (false, true);
    }

    public void CloseBoons()
    {
        if (boonsView == null || !boonsView.Owner.ActiveSelf) return;
        boonsView.Owner.SetActive(false);
        panelMap.Owner.SetActive(false);
        boonsOpenUntilFrame = Clock.Frame;
        Focus.Selected = null;
        GameTime.Hold(Hold, false);
        if (!Touch && game.State == RunState.Playing) (Cursor.Locked, Cursor.Visible) = cursorBefore;
    }

    private void BuildBoonsView(Box parent)
    {
        boonsView = parent.Group("BoonsView");
        MenuBackdrop(boonsView, "FxScrim", .6f).Get<Image>()!.Tappable(CloseBoons);
        var slab = boonsView.Plate("Slab", Surface.ModalPanel, Centre, Centre, default, new(1040, 900));
        slab.IsTarget = true;
        slab.Frame(UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        mapTabLabel = TabLabel("MapTab", "MAP", -230, map: true);
        upgradesTabLabel = TabLabel("UpgradesTab", "UPGRADES", 50, map: false);
        var tabPadCaps = slab.Box.Group("PadCaps");
        tabPadCaps.Key("LB", Top, -395, -86, 40);
        tabPadCaps.Key("RB", Top, 192, -86, 40);
        tabPadCaps.Owner.SetActive(false);
        padCaps.Add(tabPadCaps);
        slab.Box.Rule("Divider", Top, new(0, -136), 640);
        panelMap = RouteMapView.Create(skin, slab.Box, bottom: 64, top: 166, shiftX: 0, keyCap: false);
        var close = slab.Box.Plate("Close", Surface.Card, TopRight, Centre, new(-162, -92), new(180, 68), 1.6f);
        close.Box.Label("Label", "CLOSE", TextRole.Caption, 24, Centre, default, 160).BestFit(16);
        close.Tappable(CloseBoons);

        var viewport = new SceneObject("Viewport", slab.Transform).Add<Box>().Place(TopLeft, TopLeft, new(90, -166), new(860, 670));
        boonsText = viewport.Label("List", "", TextRole.Body, 26, alignment: TextAlignment.TopLeft);
        boonsScroll = viewport.Scrolling(boonsText.Box);
        boonsView.Owner.SetActive(false);

        Label TabLabel(string name, string title, float x, bool map)
        {
            var tab = slab.Box.Image(name, null, Colour.Clear);
            tab.Box.Place(Top, Centre, new(x, -86), new(260, 64));
            var label = tab.Box.Label("Label", title, TextRole.Heading, 44, Centre, default, 260);
            label.BestFit(26);
            tab.Tappable(() => SelectTab(map));
            return label;
        }
    }

    private void SelectTab(bool map)
    {
        mapTab = map;
        (mapTabLabel.Colour, upgradesTabLabel.Colour) = map ? (UiFactory.Ink, UiFactory.MutedInk) : (UiFactory.MutedInk, UiFactory.Ink);
        panelMap.Owner.SetActive(false);
        boonsScroll.Owner.SetActive(!map);
        Focus.Selected = null;
        if (map) return;
        FillBoonsView();
        boonsScroll.Position = 1;
    }

    private void UpdateBoonsView()
    {
        bool back = Input.Down(GamepadMap.Back), m = Input.Down(Key.M), b = Input.Down(Key.B);
        if (!boonsView.Owner.ActiveSelf)
        {
            // The key that began the run opens nothing.
            if (playingSince == Clock.Frame) return;
            if (back) OpenBoons(mapTab);
            else if (m || b) OpenBoons(map: m);
            return;
        }
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        if (back || (mapTab ? m : b) || Input.Down(Key.Escape) || Input.Down(GamepadMap.Start) || Input.Down(GamepadMap.B))
        {
            CloseBoons();
            return;
        }
        if (m || b || Input.Down(GamepadMap.LB) || Input.Down(GamepadMap.RB)) SelectTab(!mapTab);
        if (mapTab) panelMap.Refresh(game, held: true);
        else if (Input.Axis("Vertical") + GamepadMap.Look.Y is var push && MathF.Abs(push) > .2f)
            boonsScroll.Move(-push * ScrollSpeed * Clock.RealDelta);
    }

    private void FillBoonsView()
    {
        StringBuilder abilities = new(), others = new(), all = new();
        var labels = (boundHero != null ? boundHero.Stats!.Acquired : []).GroupBy(static label => label).ToList();
        foreach (var label in labels)
        {
            var boon = BoonCatalog.All.FirstOrDefault(boon => boon.Name == label.Key);
            var active = boon?.Tags.HasFlag(BoonTag.Active) == true;
            AppendBoon(active ? abilities : others, label.Key, label.Count(), boon, active ? SlotKey(label.Key) : null);
        }
        if (labels.Count == 0) all.Append(UiLocalization.Text("No upgrades claimed"));
        AppendSection("ABILITIES", abilities);
        AppendSection("UPGRADES", others);
        boonsText.Text = all.ToString();
        boonsText.Box.Extra = new(0, boonsText.PreferredAt(boonsScroll.Get<Box>()!.Size.X).Y + 40);

        void AppendSection(string heading, StringBuilder rows)
        {
            if (rows.Length == 0) return;
            all.Append($"<size=24><color=#{Hex(UiFactory.MutedInk)}>{UiLocalization.Text(heading)}</color></size>\n").Append(rows);
        }
    }

    /// <summary>What fires the ability that a boon has given: its key, or on a screen its number.</summary>
    private string? SlotKey(string boon)
    {
        for (var slot = 0; slot < AbilityBar.SlotCount; slot++)
            if (boundHero.OrNull()?.AbilityIn(slot) is { Length: > 0 } ability && boon.EndsWith(ability, StringComparison.Ordinal))
                return Touch ? $"{slot + 1}" : padKeys ? AbilityBar.PadKeys[slot] : KeyCaps.Of(AbilityBar.SlotKeys[slot]);
        return null;
    }

    private static void AppendBoon(StringBuilder text, string name, int count, BoonDefinition? boon, string? key)
    {
        var colour = boon is null ? UnknownRarity : RarityInfo.Of(boon.Rarity).Accent;
        text.Append($"<color=#{Hex(colour)}><b>{(key is null ? "" : $"[{key}]  ")}{UiLocalization.Text(count > 1 ? $"{name} x{count}" : name)}</b>");
        if (boon is not null)
        {
            text.Append($"  <size=20>{UiLocalization.Text(RarityInfo.Of(boon.Rarity).Label)}</size></color>\n{UiLocalization.Text(boon.Effect)}\n");
            if (!string.IsNullOrEmpty(boon.Cost)) text.Append($"<color=#{Hex(UiFactory.Blood)}>{UiLocalization.Text(boon.Cost)}</color>\n");
        }
        else text.Append("</color>\n");
        text.Append("<size=12>\n</size>");
    }

    private static string Hex(Colour colour) => $"{Part(colour.R)}{Part(colour.G)}{Part(colour.B)}";

    private static string Part(float light) => ((int)MathF.Round(Math.Clamp(light, 0, 1) * 255)).ToString("X2");
}
