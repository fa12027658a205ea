using Battlefield.Land;
using Engine.Input;

namespace Battlefield.View;

/// <summary>
/// The eye over a battle. A finger or the mouse drags the ground itself, two fingers or the wheel bring it nearer, and others may
/// ask it to look somewhere. It stands on its rig, which is the place of the ground in the middle of the picture.
/// </summary>
[OnlyOne]
[Requires(typeof(WorldPointerSurface))]
public sealed partial class CameraMove : Component
{
    /// <summary>How high over the ground it may stand; near buildings it keeps above their roofs.</summary>
    public const float MinZoom = 5, MaxZoom = 60;

    /// <summary>Metres a second for each key, a notch of the wheel, and a pixel between two fingers.</summary>
    private const float Speed = 10, ZoomSpeed = 1, PinchZoomSensitivity = .04f;

    /// <summary>How fast the eye follows a notch of the wheel, and the last bit of that way, in metres, which it takes at once.</summary>
    private const float Catches = 14, Slack = .01f;

    /// <summary>High enough to see the whole village.</summary>
    private const float FirstZoom = 54;

    private static readonly (Key Key, Vector3 Way)[] Keys =
    [
        (Key.D, Vector3.UnitX), (Key.A, -Vector3.UnitX), (Key.W, Vector3.UnitZ), (Key.S, -Vector3.UnitZ),
    ];

    private readonly Dictionary<int, Vector2> pointers = [];
    private Camera eye = null!;
    private Vector3 grabbed, rigAtStart, eyeAtStart;
    private Vector2 seenOn;
    private float pinch, lag;
    private bool hasGrabbed;

    /// <summary>Told with the place that the player asked to see.</summary>
    public event Action<Vector3>? Shown;

    /// <summary>How high it stands over the ground that it looks at, or is about to.</summary>
    public float ZoomLevel { get; private set; } = FirstZoom;

    public bool IsPanning { get; private set; }

    /// <summary>Whether keys or a stick move it.</summary>
    public bool IsSteered { get; private set; }

    public WorldPointerSurface PointerInput => Get<WorldPointerSurface>()!;

    /// <summary>The place of the ground in the middle of the picture.</summary>
    public Vector3 ViewFocusPosition => Transform.Position;

    /// <summary>The land it flies over; scenes set it.</summary>
    public Battleground Ground { get; set; } = null!;

    /// <summary>Frames a second for which its picture may get coarser; scenes set it.</summary>
    public int FrameRate { get; set; } = 30;

    public Camera Camera => eye;

    /// <summary>Brings a place into the middle of the picture.</summary>
    public void FocusOn(Vector3 place)
    {
        LetGo();
        MoveTo(place);
    }

    /// <summary>The same because the player asked to see what stands there.</summary>
    public void Show(Vector3 place)
    {
        FocusOn(place);
        Shown?.Invoke(place);
    }

    /// <summary>What to look at so that a place appears elsewhere in the picture, given as shares of its width and height.</summary>
    public Vector3 FocusFor(Vector3 place, Vector2 share)
    {
        var ray = eye.ViewportToRay(share);
        return Ground.TryHit(ray.Origin, ray.Direction, out var there) ? place + ViewFocusPosition - there : place;
    }

    /// <summary>Comes nearer, or goes away for an amount below 0.</summary>
    public void ZoomBy(float amount)
    {
        ZoomLevel = Clamped(ZoomLevel - amount);
        MoveTo(Transform.Position);
    }

    protected override void OnCreate()
    {
        var made = new SceneObject("Battle camera", Transform) { Tag = Camera.MainTag };
        eye = made.Add<Camera>();
        made.Add<Engine.Audio.AudioListener>();
        if (Platform.Current.HasGraphics) made.Add<MobileWorldResolution>().FrameRate = FrameRate;
    }

    protected override void OnEnable()
    {
        var input = PointerInput;
        input.Pressed += Press;
        input.Dragged += Drag;
        input.Released += Release;
        input.Scrolled += Scroll;
        input.Cancelled += LetGo;
    }

    protected override void OnDisable()
    {
        var input = PointerInput;
        input.Pressed -= Press;
        input.Dragged -= Drag;
        input.Released -= Release;
        input.Scrolled -= Scroll;
        input.Cancelled -= LetGo;
        LetGo();
    }

    protected override void OnUpdate()
    {
        if (seenOn != Screen.Size) MoveTo(Transform.Position);
        Vector3 way = new(Input.Axis("Ulmar Move X"), 0, Input.Axis("Ulmar Move Y"));
        foreach (var (key, its) in Keys)
            if (Input.Held(key)) way += its;
        IsSteered = way != Vector3.Zero && !Input.TakesText;
        if (IsSteered && Clock.Delta > 0)
            MoveTo(Transform.Position + way * (Speed * Clock.Delta * MathF.Max(1, ZoomLevel / 15)));
        var nearer = Input.Axis("Ulmar Ability Trigger") - Input.Axis("Ulmar Guard Trigger")
            + (Input.Held(Key.E) ? 1 : 0) - (Input.Held(Key.Q) ? 1 : 0);
        if (nearer != 0 && !Input.TakesText) ZoomBy(nearer * Speed * Clock.Delta);
        if (lag == 0) return;
        lag = MathF.Abs(lag) > Slack ? lag * MathF.Exp(-Clock.RealDelta * Catches) : 0;
        MoveTo(Transform.Position);
    }

    private static float Clamped(float height) => Math.Clamp(height, MinZoom, MaxZoom);

    private void Press(int id, Vector2 pixel)
    {
        pointers[id] = pixel;
        (IsPanning, hasGrabbed) = (false, false);
        if (pointers.Count == 2) pinch = Spread();
        if (pointers.Count != 1) return;
        (rigAtStart, eyeAtStart) = (Transform.Position, eye.Transform.Position);
        var ray = eye.ScreenToRay(pixel);
        // Only the plane through that place counts from here on, so that the way back leads exactly to where it began.
        if (!Ground.TryHit(ray.Origin, ray.Direction, out grabbed) || OnGrabbedPlane(pixel) is not { } place) return;
        (grabbed, hasGrabbed) = (place, true);
    }

    private void Drag(int id, Vector2 pixel)
    {
        if (!pointers.ContainsKey(id)) return;
        pointers[id] = pixel;
        if (pointers.Count == 2)
        {
            var spread = Spread();
            ZoomBy((spread - pinch) * PinchZoomSensitivity);
            pinch = spread;
        }
        else if (pointers.Count == 1 && hasGrabbed && OnGrabbedPlane(pixel) is { } now)
        {
            IsPanning = true;
            MoveTo(rigAtStart - (now - grabbed));
        }
    }

    private void Release(int id)
    {
        pointers.Remove(id);
        (hasGrabbed, IsPanning) = (false, false);
    }

    /// <summary>A notch is a wide step, over which the eye glides.</summary>
    private void Scroll(float notches)
    {
        var amount = notches * ZoomSpeed * MathF.Max(1, ZoomLevel / 10);
        lag += ZoomLevel - Clamped(ZoomLevel - amount);
        ZoomBy(amount);
    }

    private void LetGo()
    {
        pointers.Clear();
        (hasGrabbed, IsPanning) = (false, false);
    }

    private float Spread()
    {
        var (first, second) = (pointers.Values.First(), pointers.Values.Last());
        return Vector2.Distance(first, second);
    }

    /// <summary>Where the pointer would be on the grabbed ground if the eye had stayed, so that the ground keeps to the finger.</summary>
    private Vector3? OnGrabbedPlane(Vector2 pixel)
    {
        var now = eye.Transform.Position;
        eye.Transform.Position = eyeAtStart;
        var ray = eye.ScreenToRay(pixel);
        eye.Transform.Position = now;
        return ray.Direction.Y < -1e-4f ? ray.At((grabbed.Y - ray.Origin.Y) / ray.Direction.Y) : null;
    }

    /// <summary>Puts the rig on the ground, not beyond the map, and the eye over it.</summary>
    private void MoveTo(Vector3 place)
    {
        seenOn = Screen.Size;
        var map = Ground.Map;
        var x = Math.Clamp(place.X, 0, (map.Width - 1) * Battleground.CellSize);
        var z = Math.Clamp(place.Z, 0, (map.Depth - 1) * Battleground.CellSize);
        Transform.Position = new(x, 0, z);
        var height = ZoomLevel + lag;
        BattleLens.Aim(eye, new(x, Headroom.LandUnder(Ground, x, z, height), z), Headroom.Over(Ground, x, z, height));
        eye.Transform.Position += Vector3.Transform(offset, eye.Transform.Rotation);
    }
}
