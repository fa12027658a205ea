namespace Battlefield.View;

/// <summary>
/// Leads the first look of a battle from the village to where its commander is needed. Whoever touches the land or moves the view
/// has it for himself.
/// </summary>
[OnlyOne]
[Requires(typeof(CameraMove))]
public sealed class FirstLook : Component
{
    private const float Rest = 1.2f, Way = 2;

    /// <summary>How much wider than high a screen must be for the narrator's page and the goal to stand side by side.</summary>
    private const float Wide = 1.55f;

    /// <summary>Where no page covers the goal: left of the narrator's, or below it where the screen is too narrow for both.</summary>
    private static readonly Vector2 Aside = new(.17f, .52f), Below = new(.5f, .36f);

    private bool taken;

    /// <summary>What is to be seen; scenes set it.</summary>
    public Vector3 Goal { get; set; }

    protected override void OnStart()
    {
        Get<CameraMove>()!.PointerInput.Pressed += (_, _) => taken = true;
        Run(Fly(Get<CameraMove>()!));
    }

    private IEnumerator<Wait> Fly(CameraMove view)
    {
        yield return Wait.Frame;
        var free = Screen.Width < Wide * Screen.Height ? Below : Aside;
        if (!taken) view.FocusOn(view.FocusFor(view.ViewFocusPosition, free));
        var home = view.ViewFocusPosition;
        yield return Wait.RealSeconds(Rest);
        var goal = view.FocusFor(Goal, free);
        var (began, last) = (Clock.RealNow, home);
        for (var share = 0f; share < 1 && !taken && last == view.ViewFocusPosition;)
        {
            share = Math.Clamp((Clock.RealNow - began) / Way, 0, 1);
            view.FocusOn(Vector3.Lerp(home, goal, Smooth.Ease(share)));
            last = view.ViewFocusPosition;
            yield return Wait.Frame;
        }
    }
}
