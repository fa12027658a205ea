using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>
/// The map of this act's roads, from the first stop below to the boss above: where the party has been, where it stands, and where it
/// can still go. Appears for a moment when the gates open.
/// </summary>
public sealed partial class RouteMapView : Component
{
    private const float Width = 520;

    /// <summary>Seconds for which the map appears by itself when the gates open.</summary>
    private const float AutoSeconds = 4;

    /// <summary>Metres after which it disappears earlier, since the player walks on.</summary>
    private const float WalkOffDistance = 2.5f;

    /// <summary>Metres beyond which a hoard lies in an arena that the party has left.</summary>
    private const float OtherArena = 45;

    /// <summary>Greatest height of the map on an upright screen, as a multiple of its width.</summary>
    private const float MaxHeightPerWidth = 1.5f;

    /// <summary>Share of the width of an upright screen that the map takes.</summary>
    private const float UprightWidthShare = .68f;

    private const int Tiers = RouteMap.TiersPerAct;

    private static readonly Vector2 Centre = new(.5f);

    private readonly List<Image> glows = [];
    private UlmarUiSkin skin = null!;
    private Box field = null!;
    private Box? content;
    private bool gatesWereOpen;
    private float bottom, top, shiftX;
    private double autoUntil;
    private Vector3 autoFrom;
    private RouteAddress builtAt = new(-1, -1);

    /// <summary>Whether the map stays visible while a run is played.</summary>
    public static bool Pinned { get; set; }

    /// <summary>Whether an open hoard waits for a hero in this arena.</summary>
    public bool HoardWaits { get; private set; }

    /// <param name="bottom">Margin between the map and its parent's lower edge; <paramref name="top"/> is the one above.</param>
    /// <param name="device">Device whose key or button for the map is named on it.</param>
    internal static RouteMapView Create(UlmarUiSkin skin, Box parent, float bottom, float top, float shiftX, InputHints? device = null)
    {
        var panel = parent.Plate("RouteMap", PlateKind.Panel, 1.25f);
        (panel.Box.AnchorLow, panel.Box.AnchorHigh, panel.Box.Pivot) = (new(.5f, 0), new(.5f, 1), Centre);
        var view = panel.Add<RouteMapView>();
        (view.skin, view.shiftX) = (skin, shiftX);
        view.SetMargins(bottom, top);
        view.field = panel.Box.Plate("Field", PlateKind.Card, 1.6f).Box.Fill(22);
        view.field.Image("Mountains", skin.RouteMountains, UiFactory.Ink.Faded(.22f)).Box.Fill(6);
        device?.AddKeyOrButton(panel.Box, ("M", 38), ("Back", 38), default, 60, 38);
        EntranceAnimation.On(panel.Box, 0);
        panel.Owner.SetActive(false);
        return view;
    }

    /// <summary>Sets the margins below and above the map.</summary>
    public void SetMargins(float newBottom, float newTop)
    {
        (bottom, top) = (newBottom, newTop);
        Fit();
    }

    /// <summary>Called every frame. Returns whether the map has just appeared.</summary>
    /// <param name="held">Whether a player holds the key or button that shows the map.</param>
    /// <param name="isChoosing">Whether the player is choosing a boon. Gates that open meanwhile show the map afterwards.</param>
    public bool Refresh(RoguelikeGameController game, bool held, bool isChoosing = false)
    {
        var open = ExitGate.AnyOpen && !isChoosing;
        var here = game.Hero != null ? game.Hero.Transform.Position : default;
        // While a hoard still waits here, the map stays away, since it would cover the message that says so.
        HoardWaits = RewardChest.Waiting.OrNull() is { } hoard && Ground.Distance(hoard.Transform.Position, here) < OtherArena;
        if (open && !gatesWereOpen && !HoardWaits) (autoFrom, autoUntil) = (here, Clock.RealNow + AutoSeconds);
        gatesWereOpen = open;
        if (isChoosing || ((here - autoFrom) with { Y = 0 }).Length() > WalkOffDistance) autoUntil = 0;
        var shown = game.State == RunState.Playing && (held || Pinned || Clock.RealNow < autoUntil);
        var appears = shown && !Owner.ActiveSelf;
        if (!shown)
        {
            Owner.SetActive(false);
            return false;
        }
        if (appears || builtAt != RouteTrail.Current) Show();
        if (appears)
            Log.Info(
                $"{LogMarkers.MapShown} (tier {RouteTrail.Current.Tier}, {ExitGate.Live.Count(static gate => gate.IsOpen)} beacons lit)");
        foreach (var glow in glows) glow.Colour = Ember.Faded(.7f + .15f * (float)Math.Sin(2 * Clock.RealNow));
        return appears;
    }

    /// <summary>Shows the map with the roads as they are now.</summary>
    internal void Show()
    {
        Owner.SetActive(true);
        Fit();
        Rebuild();
    }

    /// <summary>
    /// Fills the height between the margins. On an upright screen the map would become a ribbon, so it is enlarged as a whole instead.
    /// </summary>
    private void Fit()
    {
        var panel = Get<Box>()!;
        var page = panel.Parent!.Size;
        var room = page.Y - bottom - top;
        var scale = page.Y > page.X && room > MaxHeightPerWidth * Width ? MathF.Max(UprightWidthShare * page.X / Width, 1) : 1;
        var height = MathF.Min(room / scale, scale > 1 ? MaxHeightPerWidth * Width : room);
        panel.Scale = new(scale);
        panel.ExtraSize = new(Width, height - page.Y);
        panel.Position = new(page.Y > page.X ? 0 : shiftX, page.Y / 2 - top - height * scale / 2);
    }

    /// <summary>Returns all stops that the party can still reach, including the one where it stands.</summary>
    internal static HashSet<(int Tier, int Index)> Reachable(RouteMap.Graph graph, int tier, int index)
    {
        HashSet<(int, int)> reached = [];
        List<int> row = tier < 0 ? [0] : [index];
        for (var atTier = Math.Max(tier, 0); atTier < Tiers && row.Count > 0; atTier++)
        {
            foreach (var node in row) reached.Add((atTier, node));
            row = atTier < Tiers - 1 ? [.. row.SelectMany(node => graph.Next[atTier][node]).Distinct()] : [];
        }
        return reached;
    }
}
