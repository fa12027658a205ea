namespace Battlefield.View;

/// <summary>Draws the world of a battle more coarsely if frames take too long. The interface stays sharp.</summary>
[OnlyOne]
[Requires(typeof(Camera))]
public sealed class MobileWorldResolution : Component
{
    /// <summary>Seconds after a start or a change in which frames aren't measured, since they aren't typical.</summary>
    private const float WarmUp = 3;

    private WorldResolutionPolicy policy = new(30);
    private Camera view = null!;
    private double warmUntil;

    public float Scale => view.Scale;

    /// <summary>Frames per second that are enough. Another number begins the measurement anew, with the finest picture.</summary>
    public int FrameRate
    {
        get;
        set
        {
            if (value == field) return;
            policy = new(value);
            field = value;
            Rest();
        }
    } = 30;

    /// <summary>Overrides the measured scale, unless it is null.</summary>
    public float? OverrideScale { get; set; }

    protected override void OnCreate() => view = Get<Camera>()!;

    protected override void OnEnable() => Rest();

    protected override void OnUpdate()
    {
        if (OverrideScale is { } forced) Apply(forced);
        else if (!Screen.HasFocus) Rest();
        else if (Clock.Scale == 0 || Clock.RealNow < warmUntil) policy.DiscardWindow();
        else
        {
            policy.Observe(Clock.RealDelta);
            Apply(policy.Scale);
            view.DetailScale = policy.DetailScale;
        }
    }

    protected override void OnDisable() => view.Scale = 1;

    private void Rest()
    {
        policy.DiscardWindow();
        warmUntil = Clock.RealNow + WarmUp;
    }

    private void Apply(float scale)
    {
        if (MathF.Abs(scale - view.Scale) < .001f) return;
        view.Scale = scale;
        if (Platform.Current.IsDevelopment) Log.Info($"Mobile world resolution: {scale:P0}; UI {Screen.Width}x{Screen.Height}.");
    }
}
