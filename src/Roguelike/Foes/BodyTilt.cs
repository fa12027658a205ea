namespace Roguelike.Foes;

/// <summary>Leans a body over or lays it on the ground, whatever else it does, and lets it rise again.</summary>
[OnlyOne, Order(20000)]
public sealed class BodyTilt : Component
{
    private const float Falls = .07f, Rises = .16f;

    private Transform? figure;
    private Vector3 toward, shift;
    private float degrees, share, speed;
    private bool held;

    /// <param name="toward">Where its head goes.</param>
    /// <param name="degrees">90 lies flat.</param>
    /// <param name="shift">Moves the figure, in metres.</param>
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
        share = Smooth.Follow(share, held ? 1 : 0, ref speed, held ? Falls : Rises, Clock.Delta);
        if (share < .004f) return;
        figure = Transform.Child("Visual");
        if (figure == null) return;
        var turn = Turns.About(Vector3.Cross(Vector3.UnitY, toward), degrees * share);
        figure.Place(figure.Position + shift * share, turn * figure.Rotation);
    }

    protected override void OnDisable() => Straighten();

    /// <summary>The clips are laid over an upright figure.</summary>
    private void Straighten()
    {
        if (figure != null) figure.PlaceLocally(default, Quaternion.Identity);
        figure = null;
    }
}
