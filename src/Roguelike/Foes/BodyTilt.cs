namespace Roguelike.Foes;

/// <summary>Tilts a body or lays it on the ground, whatever its animation shows, and raises it again.</summary>
[OnlyOne, Order(20000)]
public sealed class BodyTilt : Component
{
    private const float FallSeconds = .07f, RiseSeconds = .16f;

    private Transform? figure;
    private Vector3 toward, shift;
    private float degrees;
    private Eased tiltShare;
    private bool held;

    /// <summary>Tilts a body until <see cref="Release"/>.</summary>
    /// <param name="toward">Direction in which the head moves.</param>
    /// <param name="degrees">Degrees of the tilt; at 90 the body lies flat.</param>
    /// <param name="shift">Metres by which the figure is moved.</param>
    public static void Hold(SceneObject body, Vector3 toward, float degrees, Vector3 shift)
    {
        var tilt = body.Add<BodyTilt>();
        (tilt.toward, tilt.degrees, tilt.shift, tilt.held) = (toward, degrees, shift, true);
    }

    public static void Release(SceneObject body)
    {
        var tilt = body.Get<BodyTilt>();
        if (tilt != null) tilt.held = false;
    }

    protected override void OnUpdate() => Straighten();

    protected override void OnLateUpdate()
    {
        tiltShare.Follow(held ? 1 : 0, held ? FallSeconds : RiseSeconds, Clock.Delta);
        if (tiltShare < .004f) return;
        figure = Transform.Child("Visual");
        if (figure == null) return;
        var turn = Rotations.About(Vector3.Cross(Vector3.UnitY, toward), degrees * tiltShare);
        figure.Place(figure.Position + shift * tiltShare, turn * figure.Rotation);
    }

    protected override void OnDisable() => Straighten();

    /// <summary>Resets the figure, since animations expect it upright.</summary>
    private void Straighten()
    {
        if (figure != null) figure.PlaceLocally(default, Quaternion.Identity);
        figure = null;
    }
}
