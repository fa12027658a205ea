using System.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>
/// The four walls of a tower, which lean inwards. Sides are counted from the front, which looks against the z axis, over the
/// right hand round.
/// </summary>
/// <param name="At">The middle of its foot.</param>
/// <param name="Foot">Half its breadth and depth there.</param>
/// <param name="Top">The same at its upper edge.</param>
public readonly record struct Shaft(Vector3 At, Vector2 Foot, Vector2 Top, float High)
{
    public const int Sides = 4;

    public Vector3 Crown => At + new Vector3(0, High, 0);

    /// <summary>A shaft that stands on this one.</summary>
    public Shaft Above(float high, float narrower, float lean = 0) =>
        new(Crown, Top - new Vector2(narrower), Top - new Vector2(narrower + lean), high);

    public static Vector3 Outward(int side) => side switch
    {
        0 => -Vector3.UnitZ,
        1 => Vector3.UnitX,
        2 => Vector3.UnitZ,
        _ => -Vector3.UnitX,
    };

    /// <summary>A place on a wall.</summary>
    /// <param name="across">In metres from the wall's middle, to the right as one sees it from outside.</param>
    /// <param name="up">In metres from its foot.</param>
    public Vector3 On(int side, float across, float up, float proud = 0)
    {
        var half = Half(up);
        return At + side switch
        {
            0 => new Vector3(across, up, -half.Y - proud),
            1 => new(half.X + proud, up, across),
            2 => new(-across, up, half.Y + proud),
            _ => new(-half.X - proud, up, -across),
        };
    }

    /// <summary>Half a wall's breadth at a height.</summary>
    public float Wide(int side, float up) => side % 2 == 0 ? Half(up).X : Half(up).Y;

    private Vector2 Half(float up) => Vector2.Lerp(Foot, Top, up / High);
}
