namespace Battlefield.Campaign.Mountains;

/// <summary>Moves a camera, without turning it, so that some points fill a part of the picture.</summary>
public static class CameraFraming
{
    /// <param name="low">Lower left corner of that part, from 0 to 1 across and up.</param>
    public static void Show(Camera camera, ReadOnlySpan<Vector3> points, Vector2 low, Vector2 high)
    {
        var up = MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        Vector2 slope = new(up * camera.Aspect, up), from = (low * 2 - Vector2.One) * slope,
            to = (high * 2 - Vector2.One) * slope;
        var (right, top, ahead) = (camera.Transform.Right, camera.Transform.Up, camera.Transform.Forward);

        // Each point must appear between two slopes, which limits where the camera can be. Further back there is more room.
        Vector2 least = new(float.NegativeInfinity), most = new(float.PositiveInfinity);
        foreach (var point in points)
        {
            Vector2 at = new(Vector3.Dot(point, right), Vector3.Dot(point, top));
            var far = Vector3.Dot(point, ahead);
            least = Vector2.Max(least, at - to * far);
            most = Vector2.Min(most, at - from * far);
        }
        var nearest = (most - least) / (to - from);
        var depth = MathF.Min(nearest.X, nearest.Y);
        var middle = (least + most + (from + to) * depth) / 2;
        camera.Transform.Position = right * middle.X + top * middle.Y + ahead * depth;
    }
}
