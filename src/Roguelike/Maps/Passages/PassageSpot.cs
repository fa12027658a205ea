namespace Roguelike.Maps;

/// <summary>Where a passage meets the arena, and the tests that keep its way clear.</summary>
/// <param name="Mouth">Point on the ground, just outside the arena's walkable circle.</param>
/// <param name="Out">Level direction in which the passage leaves the arena.</param>
/// <param name="Exit">False for the way in.</param>
public readonly record struct PassageSpot(Vector3 Mouth, Vector3 Out, bool Exit)
{
    private const float Margin = 1;

    /// <summary>
    /// Converts a point to the passage's frame: x to the right of a walker who leaves the arena, y along the way from the mouth.
    /// </summary>
    public Vector2 Local(Vector3 point)
    {
        var offset = point - Mouth;
        return new(offset.X * Out.Z - offset.Z * Out.X, Vector3.Dot(offset, Out));
    }

    /// <summary>Whether a point lies on the way through, between the walls.</summary>
    public bool InInterior(Vector3 point)
    {
        var local = Local(point);
        return MathF.Abs(local.X) < PassageLayout.HalfWidth && local.Y is >= 0 and <= PassageLayout.Length;
    }

    /// <summary>Whether a prop of this reach would stand in the passage, in its banks or in the lane that leads to it.</summary>
    public bool KeepsClear(Vector3 point, float reach)
    {
        var local = Local(point);
        return MathF.Abs(local.X) < reach + PassageLayout.HalfWidth + Margin
            && local.Y > -PassageLayout.ApproachLane - reach
            && local.Y < PassageLayout.Length + Margin;
    }

    /// <summary>Whether a point lies in the passage or in its walls.</summary>
    public bool InFootprint(Vector3 point)
    {
        var local = Local(point);
        return MathF.Abs(local.X) < PassageLayout.HalfWidth + PassageLayout.Wall
            && local.Y is >= -0.5f and <= PassageLayout.Length + Margin;
    }
}
