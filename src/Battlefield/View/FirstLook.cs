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
    private const float Height = 80, Rise = 26;

    /// <summary>How much wider than high a screen must be for the narrator's page to stand beside both.</summary>
    private const float Wide = 1.55f;

    /// <summary>Where the middle between both comes to lie, so that nothing of the interface covers them.</summary>
    private static readonly Vector2 Free = new(.5f, .54f), BesidePage = new(.76f, .56f), BelowPage = new(.5f, .385f);

    private bool taken;

    /// <summary>Told once, when the view is the player's.</summary>
    public event Action? Ended;

    /// <summary>What is to be seen beside the village; scenes set it.</summary>
    public Vector3 Goal { get; set; }

    /// <summary>Whether the narrator is about to open a page; scenes set it.</summary>
    public bool LeavesRoom { get; set; }

    protected override void OnStart()
    {
        Get<CameraMove>()!.PointerInput.Pressed += (_, _) => taken = true;
        Run(Fly(Get<CameraMove>()!));
    }

    protected override void OnDisable() => End();

    private IEnumerator<Wait> Fly(CameraMove view)
    {
        yield return Wait.Frame;
        var home = view.ViewFocusPosition;
        // Where that is can only be seen from there.
        view.ZoomBy(view.ZoomLevel - Height);
        var share = !LeavesRoom ? Free : Screen.Width < Wide * Screen.Height ? BelowPage : BesidePage;
        var goal = view.FocusFor((home + Goal) / 2, share);
        view.ZoomBy(Rise);
        yield return Wait.RealSeconds(Rest);
        var (began, last) = (Clock.RealNow, (view.ViewFocusPosition, view.ZoomLevel));
        for (var done = 0f; done < 1 && !taken && last == (view.ViewFocusPosition, view.ZoomLevel);)
        {
            done = Math.Clamp((Clock.RealNow - began) / Way, 0, 1);
            var eased = Smooth.Ease(done);
            view.ZoomBy(view.ZoomLevel - Height + Rise * (1 - eased));
            view.FocusOn(Vector3.Lerp(home, goal, eased));
            last = (view.ViewFocusPosition, view.ZoomLevel);
            yield return Wait.Frame;
        }
        End();
    }

    private void End()
    {
        Ended?.Invoke();
        Ended = null;
    }
}
