using System.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>
/// The four walls of a tower, which lean inwards. Their numbers are 0 for the front, which faces -z, 1 for +x, 2 for the back and 3 for -x.
/// </summary>
/// <param name="At">Middle of the tower's foot.</param>
/// <param name="Foot">Half its width and depth at the foot.</param>
/// <param name="Top">Half its width and depth at the upper edge.</param>
public readonly record struct TowerWalls(Vector3 At, Vector2 Foot, Vector2 Top, float Height)
{
    public const int Sides = 4;

    /// <summary>Middle of the tower's upper edge.</summary>
    public Vector3 Crown => At + new Vector3(0, Height, 0);

    /// <summary>Returns a shaft that stands on this one.</summary>
    public TowerWalls Above(float height, float narrower, float lean = 0) =>
        new(Crown, Top - new Vector2(narrower), Top - new Vector2(narrower + lean), height);

    /// <summary>Returns the direction that a wall faces.</summary>
    public static Vector3 Outward(int side) => side switch
    {
        0 => -Vector3.UnitZ,
        1 => Vector3.UnitX,
        2 => Vector3.UnitZ,
        _ => -Vector3.UnitX,
    };

    /// <summary>Returns a place on a wall.</summary>
    /// <param name="across">Metres from the wall's middle, to the right as seen from outside.</param>
    /// <param name="up">Metres from the wall's foot.</param>
    /// <param name="protrusion">Metres that the place lies in front of the wall; below 0 it lies inside.</param>
    public Vector3 On(int side, float across, float up, float protrusion = 0)
    {
        var half = Half(up);
        return At + side switch
        {
            0 => new Vector3(across, up, -half.Y - protrusion),
            1 => new(half.X + protrusion, up, across),
            2 => new(-across, up, half.Y + protrusion),
            _ => new(-half.X - protrusion, up, -across),
        };
    }

    /// <summary>Returns half the width of a wall at a height.</summary>
    public float HalfWidth(int side, float up) => side % 2 == 0 ? Half(up).X : Half(up).Y;

    private Vector2 Half(float up) => Vector2.Lerp(Foot, Top, up / Height);
}
