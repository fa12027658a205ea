namespace Battlefield.View;

/// <summary>
/// Leads the first look of a battle from the village to where its commander is needed. Whoever touches the land or moves the view
/// has it for himself.
/// </summary>
[OnlyOne]
[Requires(typeof(CameraMove))]
public sealed class FirstLook : Component
{
    private const float Rest = 1.2f, Way = 2, Height = 42;

    /// <summary>The goal lies below the middle of the picture, where no page covers it.</summary>
    private static readonly Vector3 Beyond = new(0, 0, 8);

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
        yield return Wait.RealSeconds(Rest);
        var (home, height) = (view.ViewFocusPosition, view.ZoomLevel);
        var (began, last) = (Clock.RealNow, home);
        for (var share = 0f; share < 1 && !taken && last == view.ViewFocusPosition;)
        {
            share = Math.Clamp((Clock.RealNow - began) / Way, 0, 1);
            var way = Smooth.Ease(share);
            view.FocusOn(Vector3.Lerp(home, Goal + Beyond, way));
            view.ZoomBy(view.ZoomLevel - Smooth.Mix(height, Height, way));
            last = view.ViewFocusPosition;
            yield return Wait.Frame;
        }
    }
}
