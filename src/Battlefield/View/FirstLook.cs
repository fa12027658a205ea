namespace Battlefield.View;

/// <summary>
/// Begins a battle over the village and rises until its commander sees where he is needed as well. Whoever touches the land or moves
/// the view has it for himself.
/// </summary>
[OnlyOne]
[Requires(typeof(CameraMove))]
public sealed class FirstLook : Component
{
    private const float Rest = .5f, Way = 1.8f;

    /// <summary>From how high up village and field fit into one picture, and how much lower it begins.</summary>
    private const float Height = 60, Rise = 12;

    /// <summary>How much wider than high a screen must be for the narrator's page to stand beside the goal.</summary>
    private const float Wide = 1.25f;

    /// <summary>What the narrator's page and the arrow over the goal take from an upright screen's top, as a share of its width.</summary>
    private const float PageAndArrow = 1.03f;

    /// <summary>What his page and the ring around the goal take from a wide screen's left, as a share of its height.</summary>
    private const float PageAndRing = 1.12f;

    /// <summary>So far to the right a wide screen still shows the whole ring.</summary>
    private const float Rightmost = .86f;

    /// <summary>Where the middle between both comes to lie, so that nothing of the interface covers them.</summary>
    private static readonly Vector2 Free = new(.5f, .54f), BesidePage = new(.84f, .5f), BelowPage = new(.5f, .42f);

    /// <summary>
    /// Where the goal must come to lie on an upright screen, on which both seldom find room: whoever sees half a ruin doesn't know what
    /// to tap.
    /// </summary>
    private static readonly Vector2 Lowest = new(.24f, .34f), Highest = new(.74f, .57f);

    /// <summary>On a wide one only the dock and the notices over its left half cover anything: what lies lower comes up beside these.</summary>
    private static readonly Vector2 BesideNotices = new(.56f, .34f);

    private CameraMove view = null!;
    private bool held;

    /// <summary>Told once, when the view is the player's.</summary>
    public event Action? Ended;

    /// <summary>Whether the view is the player's.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>What is to be seen beside the village; scenes set it.</summary>
    public Vector3 Goal { get; set; }

    /// <summary>Whether the narrator is about to open a page; scenes set it.</summary>
    public bool LeavesRoom { get; set; }

    protected override void OnStart()
    {
        view = Get<CameraMove>()!;
        view.PointerInput.Pressed += (_, _) => held = true;
        view.PointerInput.Released += _ => held = false;
        Run(Begin());
    }

    protected override void OnDisable() => End();

    private IEnumerator<Wait> Begin()
    {
        yield return Wait.Frame;
        var home = view.ViewFocusPosition;
        var middle = (home + Goal) / 2;
        // Where that is can only be seen from there.
        view.ZoomBy(view.ZoomLevel - Height);
        var isWide = Screen.Width >= Wide * Screen.Height;
        var goal = view.FocusFor(middle, !LeavesRoom ? Free : isWide ? BesidePage : BelowPage);
        if (Screen.IsUpright || isWide || !LeavesRoom) goal = Uncover(goal);
        view.ZoomBy(Rise);
        yield return Wait.RealSeconds(Rest);
        yield return Wait.For(Lead(home, goal));
        End();
    }

    /// <summary>Looks beside a place if else the goal would be cut or covered.</summary>
    private Vector3 Uncover(Vector3 focus)
    {
        var seen = view.Camera.WorldToScreen(Goal + view.ViewFocusPosition - focus);
        var share = new Vector2(seen.X, seen.Y) / Screen.Size;
        var highest = LeavesRoom ? Math.Clamp(1 - PageAndArrow * Screen.Width / Screen.Height, Lowest.Y, Highest.Y) : Highest.Y;
        var free = Screen.IsUpright ? Vector2.Clamp(share, Lowest, Highest with { Y = highest })
            : LeavesRoom ? share with { X = Math.Clamp(share.X, MathF.Min(PageAndRing * Screen.Height / Screen.Width, Rightmost), Rightmost) }
            : share.Y < BesideNotices.Y ? Vector2.Max(share, BesideNotices) : share;
        return share == free ? focus : view.FocusFor(Goal, free);
    }

    private IEnumerator<Wait> Lead(Vector3 from, Vector3 to)
    {
        while (held) yield return Wait.Frame;
        var (began, height, last) = (Clock.RealNow, view.ZoomLevel, (from, view.ZoomLevel));
        for (var done = 0f; done < 1 && !held && last == (view.ViewFocusPosition, view.ZoomLevel);)
        {
            done = Math.Clamp((float)(Clock.RealNow - began) / Way, 0, 1);
            var eased = Smooth.Ease(done);
            view.ZoomBy(view.ZoomLevel - height - Rise * eased);
            view.FocusOn(Vector3.Lerp(from, to, eased));
            last = (view.ViewFocusPosition, view.ZoomLevel);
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
