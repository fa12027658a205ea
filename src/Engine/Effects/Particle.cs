using System.Numerics;
using Engine.Numerics;

namespace Engine.Effects;

/// <summary>A particle as it starts out. By default it is at rest, upright, white, a metre large, and lives a second.</summary>
public record struct Particle()
{
    public Vector3 Position { get; set; }

    /// <summary>In metres per second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Width, height and depth in metres, before they change over the particle's life.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Degrees about all three axes for a mesh; a particle that lies flat or faces the view turns clockwise by the last.</summary>
    public Vector3 Rotation { get; set; }

    /// <summary>Rotation in degrees per second.</summary>
    public Vector3 Spin { get; set; }

    /// <summary>In seconds.</summary>
    public float Lifetime { get; set; } = 1;

    public float Age { get; set; }

    /// <summary>Colour before it changes over the particle's life.</summary>
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>A random number from 0 to 1 that tells the particle from others of its kind: where in a sheet of pictures it begins.</summary>
    public float Seed { get; set; }

    /// <summary>The share of the particle's life that is over, from 0 to 1.</summary>
    public readonly float Share => Lifetime > 0 ? Math.Clamp(Age / Lifetime, 0, 1) : 1;
}
