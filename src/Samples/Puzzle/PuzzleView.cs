namespace Samples.Puzzle;

/// <summary>Looks at the board from its corner, as near as the screen's shape allows.</summary>
public sealed class PuzzleView : Component
{
    /// <summary>Degrees: how far the camera looks down and to the side, and its field of view.</summary>
    private const float Pitch = 54, Yaw = 225, Lens = 26;

    /// <summary>Half of what must be in view across and along the line of sight: the board with its frame.</summary>
    private const float Across = 4.3f, Along = 3.95f;

    private static readonly Vector3 Middle = new(.25f, 0, .25f);

    private Vector2 seenOn;

    protected override void OnCreate() => Add<Camera>().FieldOfView = Lens;

    protected override void OnLateUpdate()
    {
        if (seenOn == Screen.Size) return;
        seenOn = Screen.Size;
        // Metres of half the height that is in view at a distance of one metre.
        var (halfHeight, rotation) = (MathF.Tan(Lens / 2 * Angles.ToRadians), Rotations.Euler(Pitch, Yaw, 0));
        var distance = MathF.Max(Across / (halfHeight * Screen.Width / Screen.Height), Along / halfHeight);
        Transform.Place(Middle - Vector3.Transform(Vector3.UnitZ, rotation) * distance, rotation);
    }
}
