using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>Draws what is seen along its object's forward axis. Enabled cameras draw every frame, smaller depths first.</summary>
public sealed partial class Camera : Component
{
    public const string MainTag = "MainCamera";

    /// <summary>Raised right before a camera looks for what it can see: the last moment to change it.</summary>
    public static event Action<Camera>? BeforeDraw;

    /// <summary>Raised when a camera has asked the graphics device for everything that it sees.</summary>
    public static event Action<Camera>? AfterDraw;

    /// <summary>The first active camera with the tag <see cref="MainTag"/>.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Find.All<Camera>())
                if (camera.Enabled && camera.Owner.Tag == MainTag) return camera;
            return null;
        }
    }

    /// <summary>Degrees from the lower to the upper edge, kept between 1 and 170.</summary>
    public float FieldOfView
    {
        get;
        set
        {
            if (float.IsFinite(value)) field = Math.Clamp(value, 1, 170);
        }
    } = 55;

    public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic picture, in metres.</summary>
    public float HalfHeight { get; set; } = 5;

    public float Near { get; set; } = .2f;

    public float Far { get; set; } = 2000;

    /// <summary>The layers that are shown, a bit each.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    public float Depth { get; set; }

    public ClearMode Clear { get; set; }

    public Colour Background { get; set; } = new(.1f, .12f, .15f);

    /// <summary>Whether glow, vignette and colour grading are laid over the picture.</summary>
    public bool Effects { get; set; } = true;

    /// <summary>Whether stair-steps along edges are softened.</summary>
    public bool SmoothEdges { get; set; } = true;

    /// <summary>The texture to draw into; the screen when it is null.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>The share of the picture's width and height that is really drawn, from a half to 1, and stretched afterwards.</summary>
    public float Scale
    {
        get;
        set => DetailScale = field = Math.Clamp(value, .5f, 1);
    } = 1;

    /// <summary>
    /// The <see cref="Scale"/> for which the forms of things are detailed enough. It can be set to another value while a scale is only tried,
    /// so that things keep their forms. Setting <see cref="Scale"/> sets it as well.
    /// </summary>
    public float DetailScale { get; set; } = 1;

    /// <summary>The lower share of the picture that isn't drawn, because something hides it anyway.</summary>
    public float HiddenLowerShare
    {
        get;
        set => field = Math.Clamp(value, 0, .95f);
    }

    /// <summary>Lines of detail that can be seen on the screen. Stretching also blurs, so they are fewer than the pixels could show.</summary>
    public float DetailLines => Screen.Height * DetailScale * DetailScale;

    /// <summary>Metres that a pixel of the screen covers at a distance of one metre.</summary>
    public float PixelSize => 2 * MathF.Tan(FieldOfView * Angles.ToRadians / 2) / Screen.Height;

    /// <summary>Draws a whole picture now, at any point of the frame. The camera needn't be enabled.</summary>
    public void Render(RenderTarget target) => Device.Current?.Render(this, target);

    /// <summary>Copies all settings of another camera, but not its place.</summary>
    public void CopyFrom(Camera other)
    {
        (FieldOfView, Orthographic, HalfHeight) = (other.FieldOfView, other.Orthographic, other.HalfHeight);
        (Near, Far, Layers) = (other.Near, other.Far, other.Layers);
        (Depth, Clear, Background) = (other.Depth, other.Clear, other.Background);
        (Effects, SmoothEdges, Target) = (other.Effects, other.SmoothEdges, other.Target);
        (Scale, DetailScale, HiddenLowerShare) = (other.Scale, other.DetailScale, other.HiddenLowerShare);
        aspect = other.aspect;
    }

    internal static void RaiseBeforeDraw(Camera camera) => BeforeDraw?.Invoke(camera);

    internal static void RaiseAfterDraw(Camera camera) => AfterDraw?.Invoke(camera);
}
