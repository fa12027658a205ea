using Battlefield.Battles;
using Battlefield.Campaign.Mountains;
using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>The campaign map: the land with its villages, the route beside or below it, and buttons to other screens.</summary>
public sealed class MapScreen
{
    /// <summary>Vertical field of view in degrees, on a wide and on a tall screen.</summary>
    private const float WideFieldOfView = 40, TallFieldOfView = 105;

    /// <summary>
    /// Shares of a wide picture's width and of a tall one's height that the route can take from the villages. On tablets the route is
    /// wider, and covers some of the land.
    /// </summary>
    private const float WidestRoute = .54f, HighestRoute = .6f;

    /// <summary>Z coordinate of the nearest ground that the picture may show, shortly before the land ends.</summary>
    private const float NearestGround = -54;

    private readonly IReadOnlyList<VillageProgress> standings;
    private readonly bool mobile, portrait = Screen.IsPortrait;
    private readonly Action<string> enter;
    private readonly float density;
    private readonly Vector4 safe = MapMeasures.ClampSafeArea(Screen.Width, Screen.Height, Screen.SafeArea);
    private readonly Camera camera;
    private readonly Box route;
    private readonly CornerActions corners;

    /// <param name="mobile">Whether the buttons are sized for thumbs, also on a wide screen.</param>
    /// <param name="enter">Called with the scene of the village that was pressed.</param>
    /// <param name="hasAccounts">Whether an account service is configured.</param>
    public MapScreen(IReadOnlyList<VillageProgress> standings, bool mobile, Action<string> enter, bool hasAccounts)
    {
        (this.standings, this.mobile, this.enter) = (standings, mobile, enter);
        density = MapMeasures.Density(Screen.Width, Screen.Height, mobile);
        camera = Scenery.Build(standings);

        var scale = MapMeasures.CanvasScale(Screen.Width, Screen.Height, mobile);
        var area = AddSafeArea(UiFactory.Page("Portrait Campaign Overlay", scale, 2));
        var header = portrait ? Header(area) : null;
        route = RoutePanel.Build(area, standings, enter);
        corners = new(AddSafeArea(UiFactory.Page("Corner Actions", density, 3)), header, mobile, hasAccounts);
        corners.Apply(Screen.Width, Screen.Height, safe);
        var highest = portrait ? HighestRoute * Screen.Height : ButtonsFoot - 12 * density;
        route.Place(default, portrait ? new(.5f, 0) : default, new(portrait ? 0 : 12, 18),
            new(portrait ? -12 : 708, MathF.Min(route.ExtraSize.Y, (highest - safe.Y) / scale - 18)));
        if (portrait)
        {
            route.AnchorHigh = new(1, 0);
            AddBackdrop(area, route.ExtraSize.Y + 120);
        }
        var list = route.Get<ScrollView>()!;
        list.Reveal(Next.Get<Box>()!);
        // Where all rows fit, a press may slide along its row and still counts.
        list.Enabled = list.Content!.Size.Y > route.Size.Y;
        if (!Preferences.CanSave) AddSaveWarning(corners.Languages.Toggle.Get<Box>()!);
        AimCamera();
        // A tall screen has no room for names beside the route.
        if (!portrait) AddNames(UiFactory.Page("World Labels", density, 1));
    }

    public LanguageSelector Languages => corners.Languages;

    /// <summary>Button of the next village, or of the first one if all are won. New players begin with the tutorial.</summary>
    public Button Next
    {
        get
        {
            var rows = route.Owner.GetAllInChildren<Button>();
            return RoutePanel.BeginsWithTutorial(standings) ? rows.First()
                : rows.Where(static row => row.Interactable).MaxBy(static row => row.Get<Box>()!.Size.Y)!;
        }
    }

    /// <summary>Leads to the main menu.</summary>
    public Button Back => corners.Back;

    /// <summary>Leads to the player's account; hidden where there is no account service.</summary>
    public Button Account => corners.Account;

    /// <summary>Leads to the arena, where players find opponents.</summary>
    public Button Arena => corners.Arena;

    /// <summary>Leads to ranked play; hidden where there is no account service.</summary>
    public Button Ranked => corners.Ranked;

    /// <summary>Lower edge of the buttons at the top, in pixels.</summary>
    private float ButtonsFoot => Account.Get<Box>()!.OnScreen().Low.Y;

    /// <summary>Returns the scene of the unlocked village at or near a point of the screen in pixels, or null.</summary>
    public string? VillageAt(Vector2 pixel)
    {
        var tapRadius = 48 * density;
        var (nearest, least) = (-1, tapRadius);
        for (var i = 0; i < CampaignVillage.All.Length; i++)
        {
            var ground = CampaignVillage.All[i].Ground;
            var (foot, tip) = (camera.WorldToScreen(ground), camera.WorldToScreen(ground + Vector3.UnitY * FarVillage.TowerHeight));
            // On large screens the houses reach further than a tap area around the tower.
            var width = MathF.Max(camera.WorldToScreen(ground + Vector3.UnitX * FarVillage.Reach).X - foot.X - tapRadius, 0);
            var distance = Vector2.Distance(
                pixel, new(Math.Clamp(pixel.X, foot.X - width, foot.X + width), Math.Clamp(pixel.Y, foot.Y, tip.Y)));
            if (distance < least) (nearest, least) = (i, distance);
        }
        if (nearest < 0) return null;
        var scene = BattleTable.Campaign[nearest].Scene;
        if (standings[nearest] != VillageProgress.Locked) return scene;
        Log.Info($"Village {scene} is locked.");
        return null;
    }

    private static Box Header(Box area)
    {
        var header = area.Plate("Map Header", PlateKind.Dock, 1.2f).Box.Row(0, 108);
        header.Label("Title", "CAMPAIGN", TextRole.Caption, 34, alignment: TextAlignment.Left).OneLine().Box.Fill(new(34, 0), new(216, 0));
        return header;
    }

    /// <summary>Darkens the land behind the route.</summary>
    private static void AddBackdrop(Box area, float height)
    {
        var backdrop = area.Group("Shade").Fill(default, new(0, area.Size.Y - height));
        backdrop.Add<TextBackdrop>().Colour = new(.06f, .055f, .05f, .62f);
        backdrop.Reorder(0);
    }

    /// <summary>Warns the player that progress can't be saved, before he wins a village in vain.</summary>
    private void AddSaveWarning(Box above)
    {
        var plate = UiFactory.Page("Notice", density, 2).Plate("Notice", PlateKind.Card, 1.2f).Box;
        plate.Place(default, new(.5f, 1), default, new(252, 58));
        var (low, high) = above.OnScreen();
        plate.MoveTo(new((low.X + high.X) / 2, low.Y - 8 * density));
        plate.Label("Words", "Your progress can't be saved. Is the disk full?", TextRole.Body, 16).BestFit(13).Box.Fill(new(14, 6), new(14, 6));
    }

    /// <summary>Aims the camera so that the villages appear where the interface leaves room for them.</summary>
    private void AimCamera()
    {
        camera.FieldOfView = portrait ? TallFieldOfView : WideFieldOfView;
        camera.Transform.Rotation = Rotations.Euler(portrait ? new Vector3(33, 0, 0) : new Vector3(16.5f, 5, 0));
        var routeEnd = route.OnScreen().High / Screen.Size;
        var buttonsFoot = ButtonsFoot / Screen.Height;
        var signSize = VillageLabel.SizeFor(mobile) * density / Screen.Size;
        if (portrait) CameraFraming.Show(camera, Scenery.Landmarks, new(.04f, routeEnd.Y + .015f), new(.96f, buttonsFoot - .06f));
        else
        {
            CameraFraming.Show(camera, Scenery.Landmarks, new(MathF.Min(routeEnd.X + .6f * signSize.X, WidestRoute), 1.4f * signSize.Y),
                new(.985f - .62f * signSize.X, buttonsFoot - .15f));
            // Where the route leaves little room, the camera would move so far back that the land's edge shows.
            var lowerRay = camera.ViewportToRay(default);
            var nearestSeen = lowerRay.Origin.Z - lowerRay.Origin.Y / lowerRay.Direction.Y * lowerRay.Direction.Z;
            camera.Transform.Position += new Vector3(0, 0, MathF.Max(NearestGround - nearestSeen, 0));
        }
    }

    private void AddNames(Box canvas)
    {
        var labels = canvas.Add<VillageLabels>();
        (labels.View, labels.Density) = (camera, density);
        labels.Obstacles.AddRange([Back.Get<Box>()!, corners.Account.Get<Box>()!, corners.Arena.Get<Box>()!, corners.Ranked.Get<Box>()!,
            Languages.Toggle.Get<Box>()!, route]);
        // The next village comes first, so that its sign stays if there isn't room for all.
        foreach (var i in Enumerable.Range(0, CampaignVillage.All.Length).OrderByDescending(i => standings[i] == VillageProgress.Open))
            labels.Labels.Add(VillageLabel.Build(canvas, i, standings[i], mobile, enter));
    }

    /// <summary>Adds a box that fills the part of a page that no notch covers.</summary>
    internal static Box AddSafeArea(Box canvas)
    {
        var safe = MapMeasures.ClampSafeArea(Screen.Width, Screen.Height, Screen.SafeArea);
        return canvas.Group("Safe Area")
            .Span(new Vector2(safe.X, safe.Y) / Screen.Size, new Vector2(safe.X + safe.Z, safe.Y + safe.W) / Screen.Size);
    }
}
