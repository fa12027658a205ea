using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>
/// Fades a view in whenever it is shown, while it rises to its place. It counts as a <see cref="NewPage"/>. The views of a scene's first
/// picture are there at once.
/// </summary>
public sealed class EntranceAnimation : Component
{
    private const float DefaultSeconds = .22f;

    private FadeGroup group = null!;
    private Box box = null!;
    private Vector2 restingPosition;
    private float seconds, rise;
    private double shownAt;
    private bool arrived;

    /// <summary>Seconds between showing the view and its first movement.</summary>
    public float Delay { get; set; }

    private static float Start => Game.BeginsScene ? 1 : 0;

    /// <param name="rise">Distance below its place from which the view rises.</param>
    public static EntranceAnimation On(Box view, float rise = 16, float delay = 0, float seconds = DefaultSeconds)
    {
        var entrance = view.Add<EntranceAnimation>();
        (entrance.group, entrance.box, entrance.restingPosition) = (view.Add<FadeGroup>(), view, view.Position);
        (entrance.rise, entrance.Delay, entrance.seconds) = (rise, delay, seconds);
        // A view that is already shown would otherwise flash up for a frame.
        entrance.SetProgress(Start);
        return entrance;
    }

    protected override void OnEnable()
    {
        (shownAt, arrived) = (Clock.RealNow, false);
        NewPage.Open();
        if (group != null) SetProgress(Start);
    }

    protected override void OnUpdate()
    {
        if (!arrived) SetProgress(Math.Clamp(((float)(Clock.RealNow - shownAt) - Delay) / seconds, 0, 1));
    }

    private void SetProgress(float progress)
    {
        arrived = progress >= 1;
        progress = 1 - (1 - progress) * (1 - progress) * (1 - progress);
        group.Alpha = MathF.Max(progress, .02f);
        // A view that only fades in may be moved by other code meanwhile.
        if (rise != 0) box.Position = restingPosition - new Vector2(0, rise * (1 - progress));
    }
}
