using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Fades a view in whenever it is shown, while it rises to its place.</summary>
public sealed class EntranceAnimation : Component
{
    private const float Usual = .22f;

    private FadeGroup group = null!;
    private Box box = null!;
    private Vector2 rest;
    private float seconds, rise;
    private double since;
    private bool arrived;

    /// <summary>Seconds between showing the view and its first movement.</summary>
    public float Delay { get; set; }

    /// <param name="rise">Distance below its place from which the view rises.</param>
    public static EntranceAnimation On(Box view, float rise = 16, float delay = 0, float seconds = Usual)
    {
        var entrance = view.Add<EntranceAnimation>();
        (entrance.group, entrance.box, entrance.rest) = (view.Add<FadeGroup>(), view, view.Position);
        (entrance.rise, entrance.Delay, entrance.seconds) = (rise, delay, seconds);
        return entrance;
    }

    protected override void OnEnable()
    {
        (since, arrived) = (Clock.RealNow, false);
        if (group != null) Come(0);
    }

    protected override void OnUpdate()
    {
        if (!arrived) Come(Math.Clamp(((float)(Clock.RealNow - since) - Delay) / seconds, 0, 1));
    }

    private void Come(float way)
    {
        arrived = way >= 1;
        way = 1 - (1 - way) * (1 - way) * (1 - way);
        group.Alpha = MathF.Max(way, .02f);
        // A view that only fades in may be moved by other code meanwhile.
        if (rise != 0) box.Position = rest - new Vector2(0, rise * (1 - way));
    }
}
