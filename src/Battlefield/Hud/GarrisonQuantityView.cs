using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.View;
using Content.Strongholds.Marks;

namespace Battlefield.Hud;

/// <summary>
/// Shows around the selected stronghold's ring how many people of each trade it still needs. The sign of a trade beats while
/// warriors of that trade are on their way, since the village they come from is mostly out of sight.
/// </summary>
[OnlyOne]
[Order(111)]
public sealed class GarrisonQuantityView : Component
{
    /// <summary>Drawing order of the numbers: under the interface and under the titles of bosses.</summary>
    private const int BelowTheHud = -11;

    /// <summary>Share by which a sign grows with each beat, and speed of the beat in radians a second.</summary>
    private const float BeatGrowth = .5f, BeatSpeed = 7;

    /// <summary>Distance of the numbers from the ring's middle, to the sides and to the front, in shares of its width.</summary>
    private static readonly Vector2 Reach = new(.208f, .236f);

    private static readonly Vector2 Size = new(64, 24);
    private static readonly Colour NeededColour = new(1, .96f, .84f), CompleteColour = new(.81f, .84f, .72f);

    private readonly (Box Box, Image Sign, Label Count, int Shown)[] labels = new (Box, Image, Label, int)[Trades.All.Count];
    private CanvasRoot page = null!;

    /// <summary>Part of the screen that the numbers cover, in pixels from the lower left corner; empty while none are shown.</summary>
    public (Vector2 Low, Vector2 High) Area { get; private set; }

    /// <summary>Knows which stronghold the player has selected. Set by the code that adds this component.</summary>
    public Commander Commander { get; set; } = null!;

    protected override void OnStart()
    {
        page = new SceneObject("Garrison quantities").Add<CanvasRoot>();
        page.Order = BelowTheHud;
        for (var role = 0; role < labels.Length; role++)
        {
            var trade = Trades.All[role].Key();
            var box = page.Box.Group(trade);
            box.Image("Ground", StoneBronzeUiTheme.Skin.Sprite("glowSoft"), new(.05f, .045f, .035f, .8f)).Box.Fill(new(-16, -18), new(-4, -18));
            var sign = box.Sign($"garrisonMarks/{trade}", Anchor.Middle, new(-21, 0), 19);
            var count = box.Label("Count", "", TextRole.World, 18.5f, alignment: TextAlignment.Left);
            count.Box.Place(Anchor.Middle, Anchor.Middle, new(11, 0), new(42, 26));
            // The highest towers have room for 1000 builders.
            count.OneLine(10);
            labels[role] = (box, sign, count, -1);
        }
    }

    protected override void OnLateUpdate()
    {
        page.ReferenceSize = Screen.Size;
        var garrison = Commander.SelectedGarrison;
        Area = default;
        page.Owner.SetActive(garrison != null);
        if (garrison == null) return;
        var (inside, wanted) = (garrison.Inside, garrison.Room);
        var coming = Commander.LocalVillage.OrNull()?.GetAssignedWarriors(Commander.SelectedDestination) ?? default;
        var beat = 1 + BeatGrowth * MathF.Max(0, (float)Math.Sin(Clock.RealNow * BeatSpeed));
        var camera = Commander.View.Camera;
        var middle = garrison.Transform.Position;
        var ringWidth = ScreenSize.Footprint * ScreenSize.RingScale(middle, ScreenSize.Footprint);
        Span<int> missing = stackalloc int[labels.Length];
        Span<Vector3> spots = stackalloc Vector3[labels.Length];
        var areAllSeen = true;
        for (var role = 0; role < labels.Length; role++)
        {
            var spot = FoundationRing.MiddleOf(role, labels.Length) * Reach;
            spots[role] = camera.WorldToScreen(middle + new Vector3(spot.X, 0, spot.Y) * ringWidth);
            missing[role] = Missing(inside[Trades.All[role]], wanted[Trades.All[role]]);
            areAllSeen &= missing[role] < 0 || IsSeen(spots[role]);
        }
        for (var role = 0; role < labels.Length; role++)
        {
            ref var label = ref labels[role];
            var isShown = missing[role] >= 0 && areAllSeen;
            label.Box.Owner.SetActive(isShown);
            if (isShown) Cover(new(spots[role].X, spots[role].Y));
            label.Box.Place(default, Anchor.Middle, new(spots[role].X, spots[role].Y), Size);
            label.Box.Scale = new(ScreenSize.LabelScale);
            label.Sign.Box.Scale = new(coming[Trades.All[role]] > 0 ? beat : 1);
            if (label.Shown == missing[role]) continue;
            label.Shown = missing[role];
            label.Count.Text = $"{missing[role]}";
            label.Count.Colour = missing[role] > 0 ? NeededColour : CompleteColour;
            label.Sign.Colour = Colour.White.Faded(missing[role] > 0 ? 1 : .65f);
        }
    }

    /// <summary>Extends the area by the number at a spot.</summary>
    private void Cover(Vector2 spot)
    {
        var half = Size / 2 * ScreenSize.LabelScale;
        Area = Area == default ? (spot - half, spot + half) : (Vector2.Min(Area.Low, spot - half), Vector2.Max(Area.High, spot + half));
    }

    /// <summary>
    /// Whether a number at this spot lies wholly on the screen. If one doesn't, all are hidden, since the others would tell only half.
    /// </summary>
    private static bool IsSeen(Vector3 spot)
    {
        var half = Size / 2 * ScreenSize.LabelScale;
        return spot.Z > 0 && spot.X >= half.X && spot.X <= Screen.Width - half.X && spot.Y >= half.Y && spot.Y <= Screen.Height - half.Y;
    }

    /// <summary>Returns how many more are needed, or -1 if none are wanted at all.</summary>
    private static int Missing(int inside, int wanted) => wanted < 1 ? -1 : Math.Max(0, wanted - inside);
}
