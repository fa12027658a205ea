namespace Battlefield.Campaign.Mountains;

/// <summary>Moves a camera, without turning it, so that some points fill a part of the picture.</summary>
public static class CameraFraming
{
    /// <param name="lowerLeft">Lower left corner of that part, from 0 to 1 across and up.</param>
    public static void Show(Camera camera, ReadOnlySpan<Vector3> points, Vector2 lowerLeft, Vector2 upperRight)
    {
        var verticalSlope = MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        Vector2 slope = new(verticalSlope * camera.Aspect, verticalSlope), lowSlopes = (lowerLeft * 2 - Vector2.One) * slope,
            highSlopes = (upperRight * 2 - Vector2.One) * slope;
        var (right, top, ahead) = (camera.Transform.Right, camera.Transform.Up, camera.Transform.Forward);

        // Each point must appear between two slopes, which limits where the camera can be. Further back there is more room.
        Vector2 least = new(float.NegativeInfinity), most = new(float.PositiveInfinity);
        foreach (var point in points)
        {
            Vector2 at = new(Vector3.Dot(point, right), Vector3.Dot(point, top));
            var distance = Vector3.Dot(point, ahead);
            least = Vector2.Max(least, at - highSlopes * distance);
            most = Vector2.Min(most, at - lowSlopes * distance);
        }
        var depths = (most - least) / (highSlopes - lowSlopes);
        var depth = MathF.Min(depths.X, depths.Y);
        var middle = (least + most + (lowSlopes + highSlopes) * depth) / 2;
        camera.Transform.Position = right * middle.X + top * middle.Y + ahead * depth;
    }
}
