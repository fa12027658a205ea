namespace Battlefield.View;

/// <summary>
/// Begins a battle with a view of the village, and rises until the player also sees where he is needed. If he touches the land or moves
/// the view, it is his at once.
/// </summary>
[OnlyOne]
[Requires(typeof(CameraMove))]
public sealed class OpeningView : Component
{
    /// <summary>Seconds before the camera begins to rise, and seconds that it takes.</summary>
    private const float RestSeconds = .5f, MoveSeconds = 1.8f;

    /// <summary>Metres of height from which village and goal fit into one view, and by how many metres lower the camera begins.</summary>
    private const float Height = 60, Rise = 12;

    /// <summary>Ratio of width to height from which on the narrator's page fits beside the goal.</summary>
    private const float WideRatio = 1.25f;

    /// <summary>
    /// Height that the narrator's page and the arrow over the goal take from the top of an upright screen, as a share of the screen's
    /// width.
    /// </summary>
    private const float PageAndArrow = 1.03f;

    /// <summary>
    /// Width that the narrator's page and the ring around the goal take from the left of a wide screen, as a share of the screen's
    /// height.
    /// </summary>
    private const float PageAndRing = 1.12f;

    /// <summary>Share of a wide screen's width up to which the whole ring is still visible.</summary>
    private const float Rightmost = .86f;

    /// <summary>
    /// Where on the screen the middle between village and goal comes to lie: without the narrator's page, beside it and below it.
    /// </summary>
    private static readonly Vector2 Free = new(.5f, .54f), BesidePage = new(.84f, .5f), BelowPage = new(.5f, .42f);

    /// <summary>
    /// Lowest and highest place of the goal on an upright screen, which seldom has room for both goal and village. A player who sees
    /// only half a ruin doesn't know what to tap.
    /// </summary>
    private static readonly Vector2 Lowest = new(.24f, .34f), Highest = new(.74f, .57f);

    /// <summary>
    /// On a wide screen only the dock and the notices over its left half cover anything, so a goal that lies lower is moved to this
    /// place beside them.
    /// </summary>
    private static readonly Vector2 BesideNotices = new(.56f, .34f);

    private CameraMove view = null!;
    private bool isTouched;

    /// <summary>Raised once, when the player gets control of the view.</summary>
    public event Action? Ended;

    /// <summary>Whether the player has control of the view.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>The place to show beside the village. Set by the scene.</summary>
    public Vector3 Goal { get; set; }

    /// <summary>Whether the narrator is about to open a page. Set by the scene.</summary>
    public bool LeavesRoom { get; set; }

    protected override void OnStart()
    {
        view = Get<CameraMove>()!;
        view.PointerInput.Pressed += (_, _) => isTouched = true;
        view.PointerInput.Released += _ => isTouched = false;
        Run(Begin());
    }

    protected override void OnDisable() => End();

    private IEnumerator<Wait> Begin()
    {
        yield return Wait.Frame;
        var home = view.ViewFocusPosition;
        var middle = (home + Goal) / 2;
        // The final focus can only be calculated from the final height.
        view.ZoomBy(view.ZoomLevel - Height);
        var isWide = Screen.Width >= WideRatio * Screen.Height;
        var focus = view.FocusFor(middle, !LeavesRoom ? Free : isWide ? BesidePage : BelowPage);
        if (Screen.IsPortrait || isWide || !LeavesRoom) focus = MoveGoalIntoView(focus);
        view.ZoomBy(Rise);
        yield return Wait.RealSeconds(RestSeconds);
        yield return Wait.For(MoveCamera(home, focus));
        End();
    }

    /// <summary>Returns the focus, moved if the goal would otherwise be cut off or covered.</summary>
    private Vector3 MoveGoalIntoView(Vector3 focus)
    {
        var seen = view.Camera.WorldToScreen(Goal + view.ViewFocusPosition - focus);
        var screenShare = new Vector2(seen.X, seen.Y) / Screen.Size;
        var highest = LeavesRoom ? Math.Clamp(1 - PageAndArrow * Screen.Width / Screen.Height, Lowest.Y, Highest.Y) : Highest.Y;
        var visible = Screen.IsPortrait ? Vector2.Clamp(screenShare, Lowest, Highest with { Y = highest })
            : LeavesRoom ? screenShare with
            {
                X = Math.Clamp(screenShare.X, MathF.Min(PageAndRing * Screen.Height / Screen.Width, Rightmost), Rightmost),
            }
            : screenShare.Y < BesideNotices.Y ? Vector2.Max(screenShare, BesideNotices) : screenShare;
        return screenShare == visible ? focus : view.FocusFor(Goal, visible);
    }

    private IEnumerator<Wait> MoveCamera(Vector3 from, Vector3 to)
    {
        while (isTouched) yield return Wait.Frame;
        var (startedAt, height, lastView) = (Clock.RealNow, view.ZoomLevel, (from, view.ZoomLevel));
        for (var progress = 0f; progress < 1 && !isTouched && lastView == (view.ViewFocusPosition, view.ZoomLevel);)
        {
            progress = Math.Clamp((float)(Clock.RealNow - startedAt) / MoveSeconds, 0, 1);
            var eased = Smooth.Ease(progress);
            view.ZoomBy(view.ZoomLevel - height - Rise * eased);
            view.FocusOn(Vector3.Lerp(from, to, eased));
            lastView = (view.ViewFocusPosition, view.ZoomLevel);
            yield return Wait.Frame;
        }
    }

    private void End()
    {
        HasEnded = true;
        Ended?.Invoke();
        Ended = null;
    }
}
