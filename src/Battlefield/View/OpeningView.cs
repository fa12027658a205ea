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

    /// <summary>Metres from the village within which a goal fits into that view on every screen.</summary>
    private const float GoalReach = 60;

    /// <summary>Ratio of width to height from which on notices fit beside the goal.</summary>
    private const float WideRatio = 1.25f;

    /// <summary>Width that notices take from the left, as a share of the screen's height.</summary>
    private const float NoticeWidth = .82f;

    /// <summary>
    /// Shares of a wide screen's height: the width that the plates at the top take from each side, the height of their lower edge, and that of
    /// the highest cards at the bottom.
    /// </summary>
    private const float PlatesWidth = .65f, BelowPlates = .86f, AboveCards = .21f;

    /// <summary>Height of the cards on a narrow screen, as a share of its width.</summary>
    private const float CardsHeight = .39f;

    /// <summary>Where on the screen the middle between village and goal comes to lie.</summary>
    private static readonly Vector2 Middle = new(.5f, .54f);

    /// <summary>
    /// The part of the screen that neither its edges nor the cards at the bottom cut off or cover, and the height up to which notices may
    /// stand there: on a wide screen and on others.
    /// </summary>
    private static readonly (Vector2 Low, Vector2 High, float Notices)
        FreeOnWide = (new(.02f, .165f), new(.98f, .97f), .33f), FreeOnNarrow = (new(.01f, .25f), new(.99f, .92f), .3f);

    /// <summary>Metres from the middle of a village and of a ruin to their edges, and up to their roofs.</summary>
    private static readonly Vector2 VillageSize = new(13, 12), RuinSize = new(5, 5);

    private CameraMove view = null!;
    private bool isTouched;

    /// <summary>Raised once, when the player gets control of the view.</summary>
    public event Action? Ended;

    /// <summary>Whether the player has control of the view.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>The place to show beside the village. Set by the scene.</summary>
    public Vector3 Goal { get; set; }

    protected override void OnStart()
    {
        view = Get<CameraMove>()!;
        view.PointerInput.Pressed += (_, _) => isTouched = true;
        view.PointerInput.Released += _ => isTouched = false;
        view.PointerInput.Cancelled += () => isTouched = false;
        Run(Begin());
    }

    protected override void OnDisable() => End();

    private IEnumerator<Wait> Begin()
    {
        var home = view.ViewFocusPosition;
        var middle = (home + Goal) / 2;
        // The final focus can only be calculated from the final height.
        view.ZoomBy(view.ZoomLevel - Height);
        var focus = MoveBothIntoView(home, view.FocusFor(middle, Middle));
        // A player who returns to a match may have built towers in all ruins nearby, and a far one would push his village out of the picture.
        if (Vector3.Distance(home, Goal) > GoalReach
            && ShareOf(home + view.ViewFocusPosition - focus) is not { X: > .1f and < .9f, Y: > .1f and < .9f })
        {
            Goal = home;
            focus = MoveBothIntoView(home, view.FocusFor(home, Middle));
        }
        view.ZoomBy(Rise);
        yield return Wait.RealSeconds(RestSeconds);
        yield return Wait.For(MoveCamera(home, focus));
        End();
    }

    /// <summary>
    /// Returns the focus, moved if village or goal would otherwise be cut off or covered. If there isn't room for both, the goal is whole.
    /// </summary>
    private Vector3 MoveBothIntoView(Vector3 home, Vector3 focus)
    {
        var isWide = Screen.Width >= WideRatio * Screen.Height;
        var (low, high, notices) = isWide ? FreeOnWide : FreeOnNarrow;
        if (!isWide) low.Y = MathF.Min(CardsHeight * Screen.Width / Screen.Height, low.Y);
        // What is further away moves by fewer pixels, so that a single step doesn't suffice.
        for (var step = 0; step < 4; step++)
        {
            var offset = view.ViewFocusPosition - focus;
            var (village, goal) = (SharesOf(home + offset, VillageSize), SharesOf(Goal + offset, RuinSize));
            var move = Clamp(Clamp(Vector2.Zero, low - village.Low, high - village.High), low - goal.Low, high - goal.High);
            if (goal.Low.Y + move.Y < notices)
            {
                var besideNotices = NoticeWidth * Screen.Height / Screen.Width - goal.Low.X;
                if (goal.High.X + besideNotices <= high.X) move.X = MathF.Max(move.X, besideNotices);
                else move.Y = MathF.Max(move.Y, MathF.Min(notices - goal.Low.Y, high.Y - village.High.Y));
            }
            // The plates at the top may not cover the goal either, as long as the village stays above the cards.
            var platesShare = PlatesWidth * Screen.Height / Screen.Width;
            if (isWide && (goal.Low.X + move.X < platesShare || goal.High.X + move.X > 1 - platesShare))
                move.Y = MathF.Min(move.Y, MathF.Max(BelowPlates - goal.High.Y, AboveCards - village.Low.Y));
            if (move == Vector2.Zero) break;
            focus = view.FocusFor(Goal, ShareOf(Goal + offset) + move);
        }
        return focus;

        // Of something that is larger than its room, the left and the lower edge are shown.
        static Vector2 Clamp(Vector2 value, Vector2 least, Vector2 most) => Vector2.Min(Vector2.Max(value, least), Vector2.Max(least, most));
    }

    /// <summary>Returns the part of the screen that something with a given radius and height covers.</summary>
    private (Vector2 Low, Vector2 High) SharesOf(Vector3 place, Vector2 size)
    {
        Vector3 aside = new(size.X, 0, 0), away = new(0, 0, size.X), up = new(0, size.Y, 0);
        return (new(ShareOf(place - aside).X, ShareOf(place - away).Y), new(ShareOf(place + aside).X, ShareOf(place + away + up).Y));
    }

    private Vector2 ShareOf(Vector3 place)
    {
        var seen = view.Camera.WorldToScreen(place);
        return new Vector2(seen.X, seen.Y) / Screen.Size;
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
