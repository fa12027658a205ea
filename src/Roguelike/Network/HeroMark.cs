namespace Roguelike.Network;

/// <summary>
/// Shows above every other player's hero which seat he has, in his colour, and how hurt a rival is. The mark of a fallen partner stays.
/// A rival who has fallen or hides from this screen has none. Far away, where the interface would cover it, a mark stands below.
/// </summary>
public sealed class HeroMark : Component
{
    /// <summary>Metres above the ground, while the hero stands and after he has fallen.</summary>
    private const float Height = 2.5f, FallenHeight = 1.2f;

    /// <summary>
    /// Metres from the camera at which the mark has its own size. It grows and shrinks with the distance, so it looks equally large
    /// everywhere.
    /// </summary>
    private const float FullSizeDistance = 7;

    /// <summary>Metres from the text to its shadow.</summary>
    private const float ShadowOffset = .03f;

    /// <summary>Size of the letters.</summary>
    private const float Size = .05f;

    private static Box[] views = [];

    private HeroNetwork hero = null!;
    private PlayerController controller = null!;
    private PopupText name = null!, shadow = null!;
    private Transform mark = null!;
    private SceneObject? wounds;
    private int shownColour = -1;

    /// <summary>Sets the views of the interface below which marks stay, from the upper edge of the screen downwards.</summary>
    public static void StayBelow(params Box[] upperViews) => views = upperViews;

    protected override void OnCreate()
    {
        (hero, controller) = (Get<HeroNetwork>()!, Get<PlayerController>()!);
        mark = new SceneObject("Mark", Transform).Transform;
        (name, shadow) = (Line(1), Line(0));
        shadow.Colour = Colour.Black.Faded(.7f);
        shadow.Transform.LocalPosition = new(ShadowOffset, -ShadowOffset, ShadowOffset);
        mark.Owner.SetActive(false);
        if (!PvpMatch.Active) return;
        wounds = WoundBar.AddTo(Owner);
        wounds.SetActive(false);

        PopupText Line(int order)
        {
            var line = new SceneObject("Line", mark).Add<PopupText>();
            (line.SortingOrder, line.CharacterSize) = (order, Size);
            return line;
        }
    }

    protected override void OnLateUpdate()
    {
        var view = Camera.Main;
        var shows = view != null && !hero.Identity.IsMine && hero.IsSeated && !(PvpMatch.Active && (controller.IsDead || controller.IsConcealed));
        if (mark.Owner.ActiveSelf != shows)
        {
            mark.Owner.SetActive(shows);
            if (wounds != null) wounds.SetActive(shows);
        }
        if (!shows) return;
        mark.LocalPosition = new(0, controller.IsDead ? FallenHeight : Height, 0);
        if (shownColour != hero.Colour)
        {
            shownColour = hero.Colour;
            name.Text = shadow.Text = PvpMatch.Mark(shownColour);
            name.Colour = hero.Tint with { A = 1 };
        }
        mark.Rotation = view!.Transform.Rotation;
        mark.LocalScale = new(Vector3.Distance(view.Transform.Position, mark.Position) / FullSizeDistance);
        KeepReadable(view);
    }

    /// <summary>Moves the mark down from behind the views of the interface.</summary>
    private void KeepReadable(Camera view)
    {
        var spot = view.WorldToViewport(mark.Position);
        if (spot is not { Y: < 1, Z: > 0 }) return;
        var viewSize = view.SizeAt(spot.Z);
        var halfSize = name.Size * mark.LocalScale.X / 2 / viewSize;
        var height = spot.Y;
        foreach (var covering in views)
        {
            if (covering == null || !covering.Owner.Active) continue;
            var (low, high) = covering.OnScreen();
            (low, high) = (low / Screen.Size, high / Screen.Size);
            if (spot.X + halfSize.X > low.X && spot.X - halfSize.X < high.X && height + halfSize.Y > low.Y) height = low.Y - halfSize.Y;
        }
        mark.Position -= (spot.Y - height) * viewSize.Y * view.Transform.Up;
    }
}
