namespace Battlefield.Hud;

/// <summary>
/// Disables the buttons below it for a moment after they appear. A press so soon was still meant for what they cover, or was the second one
/// on the button that led here.
/// </summary>
internal sealed class ReadingPause : Component
{
    public const float Seconds = .7f;

    private FadeGroup group = null!;
    private double endsAt;

    protected override void OnCreate()
    {
        group = Get<FadeGroup>().OrNull() ?? Add<FadeGroup>();
        group.Interactable = false;
    }

    // Starts here, since building a page can take as long as the pause.
    protected override void OnStart() => endsAt = Clock.RealNow + Seconds;

    protected override void OnUpdate()
    {
        if (Clock.RealNow < endsAt) return;
        group.Interactable = true;
        Destroy();
    }
}
