namespace Roguelike.Feel;

/// <summary>Finds out when a body steps by watching its posed feet, whatever clip or rule has posed them.</summary>
[OnlyOne]
public sealed class Footfalls : Component
{
    /// <summary>Metres of a body's height for which the thresholds are meant.</summary>
    private const float ReferenceHeight = 2.6f;

    /// <summary>Metres by which the floor of a foot rises each second.</summary>
    private const float FloorRise = .05f;

    /// <summary>Scale from which a body is a giant.</summary>
    private const float GiantScale = 1.5f;

    /// <summary>Seconds between two lines of the log about each body's feet, which the knob "audio" enables.</summary>
    private const float DiagnosticSeconds = 4;

    private static float? lift, plant;

    /// <summary>The left and the right foot. The arrays below have the same order.</summary>
    private readonly Transform?[] feet = new Transform?[2];
    private RigAnimator? rig;
    private readonly float[] floor = [float.MaxValue, float.MaxValue], peakLift = new float[2];
    private readonly bool[] lifted = new bool[2];
    private HealthComponent? health;
    private Kind kind;
    private float rigScale = 1;
    private double nextDiagnostic = double.PositiveInfinity;

    /// <summary>Raised when a foot comes down, with its place.</summary>
    public event Action<Vector3>? OnStep;

    /// <summary>Kinds of bodies, whose steps sound different.</summary>
    public enum Kind
    {
        Hero, Kinsman, Thrall, Giant,
    }

    /// <summary>Number of steps that all bodies have made so far.</summary>
    public static int Count { get; set; }

    /// <summary>Metres that a foot must rise to count as lifted.</summary>
    public static float Lift => lift ??= DeveloperSettings.StepLift.Number ?? .05f;

    /// <summary>Metres below which a lifted foot is down again: less than <see cref="Lift"/>, so that a hovering foot doesn't step.</summary>
    public static float Plant => plant ??= DeveloperSettings.StepPlant.Number ?? .018f;

    private static bool Diagnostic => DeveloperSettings.Audio.Is("log");

    /// <summary>Finds the feet of the current body, which may have changed.</summary>
    internal void Fit()
    {
        Array.Clear(feet);
        FindFeet(Transform);
        var (scale, skin) = (Transform.Scale.Y, Owner.GetInChildren<SkinnedMeshRenderer>());
        if (skin != null && scale > .001f) rigScale = Math.Clamp(skin.Bounds.Size.Y / scale / ReferenceHeight, .3f, 3);
        kind = scale >= GiantScale ? Kind.Giant
            : Get<PlayerController>() != null ? Kind.Hero
            : Get<AllyFollower>() != null ? Kind.Kinsman
            : Kind.Thrall;
    }

    protected override void OnStart()
    {
        health = Get<HealthComponent>();
        rig = Get<RigAnimator>();
        nextDiagnostic = 0;
        Fit();
    }

    protected override void OnLateUpdate()
    {
        if (health != null && health.CurrentHealth <= 0) return;
        if (Diagnostic && Clock.Now >= nextDiagnostic)
        {
            nextDiagnostic = Clock.Now + DiagnosticSeconds;
            Log.Info(
                $"[Footfalls] {kind} alive: peak lift {MathF.Max(peakLift[0], peakLift[1]):0.000} vs lift {Lift * rigScale:0.000} "
                + $"(feet {feet.Count(static foot => foot != null)})");
        }
        var toBody = Transform.ToLocal;
        for (var i = 0; i < feet.Length; i++)
        {
            var foot = feet[i];
            if (foot != null) TrackFoot(i, foot.Position, toBody);
        }
        if (rig != null && rig.Ready) rig.LiftSunkenFeet();
    }

    private void FindFeet(Transform bone)
    {
        if (!bone.Owner.Active) return;
        if (bone.Name == "LeftFoot") feet[0] = bone;
        if (bone.Name == "RightFoot") feet[1] = bone;
        foreach (var child in bone.Children) FindFeet(child);
    }

    /// <summary>
    /// Checks whether a foot was lifted or came down. Its lowest height is the floor, which slowly rises to adapt to slopes and
    /// crouches.
    /// </summary>
    private void TrackFoot(int foot, Vector3 place, in Matrix4x4 toBody)
    {
        var height = Vector3.Transform(place, toBody).Y;
        floor[foot] = MathF.Min(height, floor[foot] + rigScale * FloorRise * Clock.Delta);
        var rise = height - floor[foot];
        peakLift[foot] = MathF.Max(peakLift[foot], rise);
        if (!lifted[foot]) lifted[foot] = rise > Lift * rigScale;
        else if (rise < Plant * rigScale)
        {
            lifted[foot] = false;
            Step(place);
        }
    }

    private void Step(Vector3 at)
    {
        Count++;
        if (Diagnostic)
            Log.Info(
                $"[Footfalls] {kind} step: peak lift {MathF.Max(peakLift[0], peakLift[1]):0.000} vs lift {Lift * rigScale:0.000} "
                + $"plant {Plant * rigScale:0.000} (rig {rigScale:0.00})");
        peakLift[0] = peakLift[1] = 0;
        OnStep?.Invoke(at);
        var scale = Transform.Scale.Y;
        JuiceKit.PlayStep(at, GroundSurface.At(at), kind, Id, scale);
        if (kind != Kind.Giant) return;
        ImpactFx.Footfall(at, .9f * scale);
        GameFeel.ShakeAt(at, .035f * scale, .12f, 14);
    }
}
