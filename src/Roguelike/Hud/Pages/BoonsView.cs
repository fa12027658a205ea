using System.Text;
using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>
/// The map of this act and the list of all boons. The run is paused meanwhile, unless it is shared. A match has no map, only the list.
/// </summary>
internal sealed class BoonsView
{
    /// <summary>Name under which this page stops the game's time.</summary>
    private const string Hold = "boons";

    private const float ScrollSpeed = 600;

    private const float Height = 900, UprightHeight = 1040;

    /// <summary>Last frame in which the page counts as open. That includes the one in which a key closed it.</summary>
    private static int openUntilFrame = -1;

    private readonly RoguelikeGameController game;
    private readonly InputHints device;
    private readonly RewardPanel rewards;
    private readonly Box view, slab, rail;
    private readonly RouteMapView route;
    private readonly ScrollView scroll;
    private readonly Label list, mapTitle, boonsTitle;
    private bool showsMap = true;

    /// <summary>Whether the stick or key that led the hero when the view opened hasn't been let go since. It scrolls nothing.</summary>
    private bool isWalking;
    private int playingSince = -1;
    private (bool Locked, bool Visible) cursorBefore;

    public BoonsView(Box canvas, RoguelikeGameController game, UlmarUiSkin skin, InputHints device, RewardPanel rewards)
    {
        (this.game, this.device, this.rewards) = (game, device, rewards);
        view = canvas.Group("BoonsView");
        view.Backdrop("FxScrim", .6f).Get<Image>()!.Tappable(Close);
        var plate = view.Plate("Slab", PlateKind.ModalPanel, Anchor.Middle, Anchor.Middle, default, new(1040, Height));
        plate.TakesPointers = true;
        plate.Frame(UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        slab = plate.Box;
        mapTitle = Tab("MapTab", "MAP", -230, map: true);
        boonsTitle = Tab("UpgradesTab", "UPGRADES", 50, map: false);
        var padCaps = slab.Group("PadCaps");
        padCaps.Key("LB", Anchor.Top, -395, -86, 40);
        padCaps.Key("RB", Anchor.Top, 192, -86, 40);
        device.ShowWithPad(padCaps);
        slab.Rule("Divider", Anchor.Top, new(0, -136), 640);
        route = RouteMapView.Create(skin, slab, bottom: 64, top: 166, shiftX: 0);
        var close = slab.Plate("Close", PlateKind.Card, Anchor.TopRight, Anchor.Middle, new(-162, -92), new(180, 68), 1.6f);
        close.Box.Label("Label", "CLOSE", TextRole.Caption, 24, Anchor.Middle, default, 160).BestFit(16);
        // Most of the key lies above the button, where it can be clicked as well.
        if (!TouchControls.Enabled)
            device.AddKeyOrButton(close.Box, ("Esc", -52), ("Ⓑ", -36), Anchor.TopRight, 0, 28).Get<Image>()!.TakesPointers = true;
        close.Tappable(Close);

        var viewport = new SceneObject("Viewport", slab.Transform).Add<Box>().Place(Anchor.TopLeft, Anchor.TopLeft, new(90, -166), new(860, 670));
        list = viewport.Label("List", "", TextRole.Body, 26, alignment: TextAlignment.TopLeft);
        scroll = viewport.MakeScrollable(list.Box);
        rail = slab.Group("Rail").Place(Anchor.TopLeft, Anchor.TopLeft, new(966, -166), new(7, 670));
        ScrollIndicator.On(rail, scroll, StoneBronzeUiTheme.Bronze);
        view.Owner.SetActive(false);
        device.Changed += () =>
        {
            if (IsOpen && !showsMap) list.Text = Describe();
        };

        Label Tab(string name, string title, float x, bool map)
        {
            var tab = slab.Image(name, null, Colour.Clear);
            tab.Box.Place(Anchor.Top, Anchor.Middle, new(x, -86), new(260, 64));
            tab.Tappable(() => Select(map));
            return tab.Box.Label("Label", title, TextRole.Heading, 44, Anchor.Middle, default, 260).BestFit(26);
        }
    }

    /// <summary>
    /// Whether the view is open. It also counts as open in the frame in which it closes, so that the key that closed it does nothing
    /// else.
    /// </summary>
    public static bool IsOpen => openUntilFrame >= Clock.Frame;

    /// <summary>Called at the end of a scene, so that the view counts as closed in the following one.</summary>
    public static void Forget() => openUntilFrame = -1;

    /// <summary>Enlarges the view on an upright screen, where it has more room.</summary>
    public void Layout()
    {
        var isUpright = view.IsUpright();
        slab.Scale = new(isUpright ? .94f * view.Size.X / slab.ExtraSize.X : view.FillHeight(1.3f));
        slab.ExtraSize = slab.ExtraSize with { Y = isUpright ? UprightHeight : Height };
        scroll.Get<Box>()!.ExtraSize = new(860, slab.ExtraSize.Y - 230);
        rail.ExtraSize = rail.ExtraSize with { Y = slab.ExtraSize.Y - 230 };
    }

    public void Toggle()
    {
        if (view.Owner.ActiveSelf) Close();
        else Open(map: false);
    }

    public void Open(bool map)
    {
        if (game.State != RunState.Playing || rewards.IsOpen || view.Owner.ActiveSelf) return;
        mapTitle.Owner.SetActive(!PvpMatch.Active);
        Select(map);
        view.Owner.SetActive(true);
        scroll.Position = 1;
        isWalking = true;
        openUntilFrame = int.MaxValue;
        if (!RoguelikeNetworkManager.IsNetworkActive) GameTime.Hold(Hold, true);
        if (TouchControls.Enabled) return;
        cursorBefore = (Cursor.Locked, Cursor.Visible);
        (Cursor.Locked, Cursor.Visible) = (false, true);
    }

    public void Close()
    {
        if (!view.Owner.ActiveSelf) return;
        view.Owner.SetActive(false);
        route.Owner.SetActive(false);
        openUntilFrame = Clock.Frame;
        Focus.Selected = null;
        GameTime.Hold(Hold, false);
        if (!TouchControls.Enabled && game.State == RunState.Playing) (Cursor.Locked, Cursor.Visible) = cursorBefore;
    }

    /// <summary>Closes the view when the fight is interrupted. The key that begins a fight doesn't open it.</summary>
    public void Follow(RunState state)
    {
        if (state == RunState.Playing) playingSince = Clock.Frame;
        else Close();
    }

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        bool back = Input.Down(GamepadMap.Back), mapKey = Input.Down(Key.M), boonsKey = Input.Down(Key.B);
        if (!view.Owner.ActiveSelf)
        {
            if (playingSince == Clock.Frame) return;
            if (back) Open(showsMap);
            else if (mapKey || boonsKey) Open(map: mapKey);
            return;
        }
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        if (back || (showsMap ? mapKey : boonsKey || mapKey && PvpMatch.Active) || Input.Down(Key.Escape) || Input.Down(GamepadMap.Start) || Input.Down(GamepadMap.B))
        {
            Close();
            return;
        }
        if (mapKey || boonsKey || Input.Down(GamepadMap.LB) || Input.Down(GamepadMap.RB)) Select(!showsMap);
        var push = Input.Axis("Vertical") + GamepadMap.Look.Y;
        isWalking &= MathF.Abs(push) > .2f;
        if (showsMap) route.Refresh(game, held: true);
        else if (MathF.Abs(push) > .2f && !isWalking) scroll.Move(-push * ScrollSpeed * Clock.RealDelta);
    }

    private void Select(bool map)
    {
        showsMap = map && !PvpMatch.Active;
        (mapTitle.Colour, boonsTitle.Colour) = showsMap ? (UiFactory.Ink, UiFactory.MutedInk) : (UiFactory.MutedInk, UiFactory.Ink);
        route.Owner.SetActive(false);
        scroll.Owner.SetActive(!showsMap);
        rail.Owner.SetActive(!showsMap);
        Focus.Selected = null;
        if (showsMap) return;
        list.Text = Describe();
        list.Box.ExtraSize = new(0, list.PreferredSizeAt(scroll.Get<Box>()!.Size.X).Y + 40);
        scroll.Position = 1;
    }

    /// <summary>Returns the text of the list: abilities first, each with its key.</summary>
    private string Describe()
    {
        StringBuilder abilities = new(), others = new(), all = new();
        var labels = ClaimedBoons.Of(game.Hero);
        foreach (var label in labels)
        {
            var boon = BoonCatalog.All.FirstOrDefault(boon => boon.Name == label.Key);
            var active = boon?.Tags.HasFlag(BoonTag.Active) == true;
            Append(active ? abilities : others, label.Key, label.Count(), boon, active ? KeyOf(label.Key) : null);
        }
        if (labels.Count == 0) all.Append(UiLocalization.Text("No upgrades claimed"));
        Section("ABILITIES", abilities);
        Section("UPGRADES", others);
        return all.ToString();

        void Section(string heading, StringBuilder rows)
        {
            if (rows.Length == 0) return;
            all.Append($"<size=24><color=#{UiFactory.MutedInk.Hex()}>{UiLocalization.Text(heading)}</color></size>\n").Append(rows);
        }
    }

    /// <summary>Returns the key of the ability that a boon has given, or the ability's number on a touch screen.</summary>
    private string? KeyOf(string boon)
    {
        for (var slot = 0; slot < AbilityBar.SlotCount; slot++)
            if (game.Hero.OrNull()?.AbilityName(slot) is { Length: > 0 } ability && boon.EndsWith(ability, StringComparison.Ordinal))
                return TouchControls.Enabled ? $"{slot + 1}" : device.AbilityKey(slot);
        return null;
    }

    private static void Append(StringBuilder text, string name, int count, BoonDefinition? boon, string? key)
    {
        var colour = boon is null ? ClaimedBoons.UnknownRarity : RarityInfo.Of(boon.Rarity).Accent;
        text.Append($"<color=#{colour.Hex()}><b>{(key is null ? "" : $"[{key}]  ")}{UiLocalization.Text(count > 1 ? $"{name} x{count}" : name)}</b>");
        if (boon is not null)
        {
            text.Append($"  <size=20>{UiLocalization.Text(RarityInfo.Of(boon.Rarity).Label)}</size></color>\n{UiLocalization.Text(boon.EffectOf(count))}\n");
            if (!string.IsNullOrEmpty(boon.Cost)) text.Append($"<color=#{UiFactory.Blood.Hex()}>{UiLocalization.Text(boon.Cost)}</color>\n");
        }
        else text.Append("</color>\n");
        text.Append("<size=12>\n</size>");
    }
}
