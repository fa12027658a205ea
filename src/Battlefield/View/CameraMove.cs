using Battlefield.Land;
using Engine.Input;

namespace Battlefield.View;

/// <summary>
/// The camera over a battle. A finger or the mouse drags the ground itself, two fingers or the wheel bring it nearer, and other code
/// may ask the camera to look somewhere. This object is its rig, which stays at height 0 below the middle of the view.
/// </summary>
[OnlyOne]
[Requires(typeof(WorldPointerSurface))]
public sealed partial class CameraMove : Component
{
    /// <summary>Least and greatest height of the camera over the ground, in metres. Near buildings it keeps above their roofs.</summary>
    public const float MinZoom = 5, MaxZoom = 60;

    /// <summary>
    /// Metres in a second of game time while a key is held, metres for a notch of the wheel, and metres for each pixel between two fingers.
    /// </summary>
    private const float Speed = 10, ZoomSpeed = 1, PinchZoomSensitivity = .04f;

    /// <summary>How fast the camera follows a notch of the wheel, and how many metres before the end it stops gliding.</summary>
    private const float CatchUpRate = 14, StopDistance = .01f;

    /// <summary>Metres of height at the start, from which the whole village can be seen.</summary>
    private const float FirstZoom = 54;

    /// <summary>Metres of height from which on keys move the camera faster, and from which on notches of the wheel count more.</summary>
    private const float FasterKeysHeight = 15, FasterWheelHeight = 10;

    private static readonly (Key Key, Vector3 Way)[] Keys =
    [
        (Key.D, Vector3.UnitX), (Key.A, -Vector3.UnitX), (Key.W, Vector3.UnitZ), (Key.S, -Vector3.UnitZ),
    ];

    private readonly Dictionary<int, Vector2> pointers = [];
    private Camera camera = null!;
    private Vector3 grabbed, rigAtPress, cameraAtPress;
    private Vector2 shownScreenSize;
    /// <summary>Pixels between two fingers, and metres of height by which the camera still lags behind the wheel.</summary>
    private float fingerDistance, zoomLag;
    private bool hasGrabbed;

    /// <summary>Raised when the player has asked to see a place, with that place.</summary>
    public event Action<Vector3>? Shown;

    /// <summary>Metres of height over the ground that the player has chosen. The camera glides there, and stays higher over buildings.</summary>
    public float ZoomLevel { get; private set; } = FirstZoom;

    public bool IsPanning { get; private set; }

    /// <summary>Whether the player is moving the camera with keys or a stick.</summary>
    public bool IsSteered { get; private set; }

    /// <summary>Whether keys and sticks don't move the camera, since the player chooses with them on a page over the battle.</summary>
    public bool IgnoresKeys { get; set; }

    public WorldPointerSurface PointerInput => Get<WorldPointerSurface>()!;

    /// <summary>The place in the middle of the view. Its y is always 0, even on a hill.</summary>
    public Vector3 ViewFocusPosition => Transform.Position;

    /// <summary>The land below the camera. Set by the scene.</summary>
    public Battleground Ground { get; set; } = null!;

    /// <summary>Frames per second that the battle should reach, if need be with a coarser picture. Set by the scene.</summary>
    public int FrameRate { get; set; } = 30;

    public Camera Camera => camera;

    /// <summary>Moves a place about into the middle of the view. On a slope it may lie some metres beside it.</summary>
    public void FocusOn(Vector3 place)
    {
        ReleaseGround();
        MoveTo(place);
    }

    /// <summary>Moves a place into the middle of the view because the player has asked to see it.</summary>
    public void Show(Vector3 place)
    {
        FocusOn(place);
        Shown?.Invoke(place);
    }

    /// <summary>
    /// Returns the place to focus on so that another place appears at a given point of the view, in shares of its width and height.
    /// </summary>
    public Vector3 FocusFor(Vector3 place, Vector2 screenShare)
    {
        var ray = camera.ViewportToRay(screenShare);
        return Ground.TryHit(ray.Origin, ray.Direction, out var there) ? place + ViewFocusPosition - there : place;
    }

    /// <summary>Moves the camera nearer by some metres, or away if the number is below 0.</summary>
    public void ZoomBy(float amount)
    {
        ZoomLevel = Clamped(ZoomLevel - amount);
        MoveTo(Transform.Position);
    }

    protected override void OnCreate()
    {
        var made = new SceneObject("Battle camera", Transform) { Tag = Camera.MainTag };
        camera = made.Add<Camera>();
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
        input.Cancelled += ReleaseGround;
    }

    protected override void OnDisable()
    {
        var input = PointerInput;
        input.Pressed -= Press;
        input.Dragged -= Drag;
        input.Released -= Release;
        input.Scrolled -= Scroll;
        input.Cancelled -= ReleaseGround;
        ReleaseGround();
    }

    protected override void OnUpdate()
    {
        if (shownScreenSize != Screen.Size) MoveTo(Transform.Position);
        Vector3 direction = new(Input.Axis("Ulmar Move X"), 0, Input.Axis("Ulmar Move Y"));
        foreach (var (key, keyDirection) in Keys)
            if (Input.Held(key)) direction += keyDirection;
        var takesKeys = !Input.TakesText && !IgnoresKeys;
        IsSteered = direction != Vector3.Zero && takesKeys;
        if (IsSteered && Clock.Delta > 0)
        {
            var before = Transform.Position;
            MoveTo(before + direction * (Speed * Clock.Delta * MathF.Max(1, ZoomLevel / FasterKeysHeight)));
            // A drag goes on from here. Otherwise the next movement of the mouse would take back everything since its press.
            rigAtPress += Transform.Position - before;
        }
        var zoom = Input.Axis("Ulmar Ability Trigger") - Input.Axis("Ulmar Guard Trigger")
            + (Input.Held(Key.E) ? 1 : 0) - (Input.Held(Key.Q) ? 1 : 0);
        if (zoom != 0 && takesKeys) ZoomFromSeen(zoom * Speed * Clock.Delta);
        if (zoomLag == 0) return;
        zoomLag = MathF.Abs(zoomLag) > StopDistance ? zoomLag * MathF.Exp(-Clock.RealDelta * CatchUpRate) : 0;
        MoveTo(Transform.Position);
    }

    private static float Clamped(float height) => Math.Clamp(height, MinZoom, MaxZoom);

    private void Press(int id, Vector2 pixel)
    {
        pointers[id] = pixel;
        (IsPanning, hasGrabbed) = (false, false);
        if (pointers.Count == 2) fingerDistance = Spread();
        if (pointers.Count != 1) return;
        (rigAtPress, cameraAtPress) = (Transform.Position, camera.Transform.Position);
        var ray = camera.ScreenToRay(pixel);
        // From here on only the plane through the grabbed place counts, so that the way back leads exactly to where the drag began.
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
            ZoomFromSeen((spread - fingerDistance) * PinchZoomSensitivity);
            fingerDistance = spread;
        }
        else if (pointers.Count == 1 && hasGrabbed && OnGrabbedPlane(pixel) is { } now)
        {
            IsPanning = true;
            MoveTo(rigAtPress - (now - grabbed));
        }
    }

    private void Release(int id)
    {
        pointers.Remove(id);
        (hasGrabbed, IsPanning) = (false, false);
        if (pointers.Count == 2) fingerDistance = Spread();
    }

    /// <summary>A notch of the wheel is a wide step, over which the camera glides.</summary>
    private void Scroll(float notches)
    {
        var seen = HeightFor(ZoomLevel);
        ZoomFromSeen(notches * ZoomSpeed * MathF.Max(1, seen / FasterWheelHeight));
        zoomLag += seen - HeightFor(ZoomLevel);
        MoveTo(Transform.Position);
    }

    /// <summary>
    /// Zooms for the player. Over buildings the camera stands higher than he has chosen. If only his choice moved there, many steps back would
    /// seem dead. So a step outwards begins at the height that he sees, and one inwards that brings the view no nearer doesn't count.
    /// </summary>
    private void ZoomFromSeen(float amount)
    {
        var (seen, chosen) = (HeightFor(ZoomLevel), Clamped(ZoomLevel - amount));
        if (amount < 0) chosen = ChoiceFor(Clamped(seen - amount));
        else if (HeightFor(chosen) >= seen) return;
        ZoomLevel = chosen;
        MoveTo(Transform.Position);
    }

    /// <summary>Returns the height at which the camera comes to stand here if a given one is chosen.</summary>
    private float HeightFor(float chosen) => CameraClearance.Over(Ground, Transform.Position.X, Transform.Position.Z, chosen);

    /// <summary>Returns what to choose so that the camera rises to a given height. Beside a building that is less than the height itself.</summary>
    private float ChoiceFor(float height)
    {
        var (low, high) = (ZoomLevel, height);
        for (var step = 0; step < 16; step++)
        {
            var middle = (low + high) / 2;
            if (HeightFor(middle) < height) low = middle;
            else high = middle;
        }
        return high;
    }

    private void ReleaseGround()
    {
        pointers.Clear();
        (hasGrabbed, IsPanning) = (false, false);
    }

    /// <summary>Returns the pixels between two fingers.</summary>
    private float Spread()
    {
        var (first, second) = (pointers.Values.First(), pointers.Values.Last());
        return Vector2.Distance(first, second);
    }

    /// <summary>
    /// Returns where the pointer would be on the grabbed ground if the camera hadn't moved, so that the ground stays under the finger.
    /// </summary>
    private Vector3? OnGrabbedPlane(Vector2 pixel)
    {
        var position = camera.Transform.Position;
        camera.Transform.Position = cameraAtPress;
        var ray = camera.ScreenToRay(pixel);
        camera.Transform.Position = position;
        return ray.Direction.Y < -1e-4f ? ray.At((grabbed.Y - ray.Origin.Y) / ray.Direction.Y) : null;
    }

    /// <summary>Moves the rig to a place on the ground, inside the map, and the camera to its height above it.</summary>
    private void MoveTo(Vector3 place)
    {
        shownScreenSize = Screen.Size;
        var map = Ground.Map;
        var x = Math.Clamp(place.X, 0, (map.Width - 1) * Battleground.CellSize);
        var z = Math.Clamp(place.Z, 0, (map.Depth - 1) * Battleground.CellSize);
        Transform.Position = new(x, 0, z);
        var height = HeightFor(ZoomLevel) + zoomLag;
        BattleLens.Aim(camera, new(x, CameraClearance.MeanHeightAround(Ground, x, z, height), z), height);
        camera.Transform.Position += Vector3.Transform(shakeOffset, camera.Transform.Rotation);
    }
}
