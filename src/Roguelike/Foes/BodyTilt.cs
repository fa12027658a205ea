namespace Roguelike.Foes;

/// <summary>Tilts a body or lays it on the ground, whatever its animation shows, and raises it again.</summary>
[OnlyOne, Order(20000)]
public sealed class BodyTilt : Component
{
    private const float FallSeconds = .07f, RiseSeconds = .16f;

    /// <summary>Metres from the ground up to the hips of a dead body that lies on its back, and at least up to the neck of any.</summary>
    private const float LyingHeight = .15f;

    private Transform? figure;
    private Vector3 toward, shift;
    private Vector3? facing;
    private float degrees, bodyYaw, facingTurn;
    private Eased tiltShare, deadShare;
    private bool held;

    /// <summary>Tilts a body until <see cref="Release"/>.</summary>
    /// <param name="toward">Direction in which the head moves.</param>
    /// <param name="degrees">Degrees of the tilt; at 90 the body lies flat.</param>
    /// <param name="shift">Metres by which the figure is moved.</param>
    /// <param name="facing">Direction in which the figure is turned before it is tilted, if not its own.</param>
    public static void Hold(SceneObject body, Vector3 toward, float degrees, Vector3 shift, Vector3? facing = null)
    {
        var tilt = body.Add<BodyTilt>();
        (tilt.toward, tilt.degrees, tilt.shift, tilt.facing, tilt.held) = (toward, degrees, shift, facing, true);
    }

    public static void Release(SceneObject body)
    {
        var tilt = body.Get<BodyTilt>();
        if (tilt != null) tilt.held = false;
    }

    protected override void OnUpdate() => Straighten();

    protected override void OnLateUpdate()
    {
        // Whoever dies on his back stays on it. Bodies die standing, so he would get up first, and fall again.
        var isDead = facing is not null && tiltShare > .5f && Get<RigAnimator>().OrNull()?.Current == RigAnimator.Action.Death;
        var (lies, shareBefore) = (held || isDead, (float)tiltShare);
        tiltShare.Follow(lies ? 1 : 0, lies ? FallSeconds : RiseSeconds, Clock.Delta);
        deadShare.Follow(isDead ? 1 : 0, RiseSeconds, Clock.Delta);
        if (tiltShare < .004f)
        {
            facingTurn = 0;
            return;
        }
        figure = Transform.Child("Visual");
        if (figure == null) return;
        var lean = deadShare > 0 ? degrees + deadShare * Bow(figure) : degrees;
        var turn = Rotations.About(Vector3.Cross(Vector3.UnitY, toward), lean * tiltShare);
        if (facing is { } ahead)
        {
            // The body may turn meanwhile. A falling figure keeps to its way around then, and doesn't leap to the other one. A rising one turns
            // after the body by the shorter way, from wherever it points.
            var yaw = Ground.Yaw(figure.Forward);
            facingTurn = lies
                ? facingTurn + MathF.IEEERemainder(Ground.Yaw(ahead) - yaw - facingTurn, 360)
                : MathF.IEEERemainder(facingTurn * shareBefore + bodyYaw - yaw, 360) / shareBefore;
            bodyYaw = yaw;
            turn *= Rotations.About(Vector3.UnitY, facingTurn * tiltShare);
        }
        figure.Place(figure.Position + shift * tiltShare, turn * figure.Rotation);
        if (facing is null || figure.Descendant("Head").OrNull() is not { } head) return;
        if (deadShare > 0 && figure.Descendant("Hips").OrNull() is { } hips)
            figure.Position += deadShare * tiltShare * (Transform.Position.Y + LyingHeight - hips.Position.Y) * Vector3.UnitY;
        // A blow bends the back, which would press the head of a lying body into the ground. It rears up instead.
        var toHead = head.Position - figure.Position;
        var sunk = Transform.Position.Y + LyingHeight - head.Position.Y;
        if (sunk > 0) figure.Rotation = Rotations.FromTo(toHead, toHead + sunk * Vector3.UnitY) * figure.Rotation;
    }

    protected override void OnDisable() => Straighten();

    /// <summary>Returns the degrees by which the back of an upright figure is bent forward.</summary>
    private static float Bow(Transform figure)
    {
        if (figure.Descendant("Head").OrNull() is not { } head || figure.Descendant("Hips").OrNull() is not { } hips) return 0;
        var back = head.Position - hips.Position;
        return MathF.Atan2(Vector3.Dot(back, figure.Forward), back.Y) / Angles.ToRadians;
    }

    /// <summary>Resets the figure, since animations expect it upright.</summary>
    private void Straighten()
    {
        if (figure != null) figure.PlaceLocally(default, Quaternion.Identity);
        figure = null;
    }
}
