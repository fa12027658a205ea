using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Effects;

/// <summary>
/// Many small particles that live for a while: sparks, dust, leaves, mist. The system sends them out by itself at a rate, or one by one
/// on demand. They fly free in the world, wherever the system goes.
/// </summary>
public sealed partial class ParticleSystem : BatchRenderer
{
    /// <summary>Steps of a life in the tables of <see cref="ColourOverLife"/> and <see cref="SizeOverLife"/>.</summary>
    private const int TableSteps = 64;

    private Gradient? colourOverLife;
    private Curve? sizeOverLife;
    private Vector4[]? colourTable;
    private float[]? sizeTable;

    /// <summary>Most particles that live at a time; further ones are dropped. Setting it clears the system.</summary>
    public int Capacity
    {
        get => pool.Capacity;
        set => (pool, oldCount) = (new(value), 0);
    }

    // How particles are sent out.

    /// <summary>Particles each second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles for each metre that the system moves, spread along its way.</summary>
    public float RatePerMetre { get; set; }

    /// <summary>Particles that are sent out at once at the start of every round.</summary>
    public int Burst { get; set; }

    /// <summary>Length of a round in seconds.</summary>
    public float Duration { get; set; } = 5;

    /// <summary>Whether rounds follow each other until the system is stopped.</summary>
    public bool Loops { get; set; } = true;

    public bool PlaysWhenEnabled { get; set; }

    /// <summary>Whether the system begins as if it had played for a while already.</summary>
    public bool Prewarms { get; set; }

    public EmissionShape Shape { get; set; }

    /// <summary>Whether sizes, speeds and distances grow with the object.</summary>
    public bool ScalesWithObject { get; set; }

    // How particles start.

    /// <summary>In seconds.</summary>
    public Interval Lifetime { get; set; } = 5;

    /// <summary>In metres per second, in the direction that the shape gives.</summary>
    public Interval Speed { get; set; }

    /// <summary>In metres.</summary>
    public Interval Size { get; set; } = 1;

    /// <summary>Width, height and depth as shares of the size.</summary>
    public Vector3 Proportions { get; set; } = Vector3.One;

    /// <summary>Clockwise, in degrees.</summary>
    public Interval Angle { get; set; }

    /// <summary>Clockwise, in degrees per second.</summary>
    public Interval Spin { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>When set, each particle's colour lies somewhere between the two.</summary>
    public Colour? OtherColour { get; set; }

    // How particles change.

    /// <summary>Multiplies the colours in the course of the particles' lives.</summary>
    public Gradient? ColourOverLife
    {
        get => colourOverLife;
        set
        {
            colourOverLife = value;
            colourTable = value is null ? null : Table(share => (Vector4)value.At(share));
        }
    }

    /// <summary>Multiplies the sizes in the course of the particles' lives.</summary>
    public Curve? SizeOverLife
    {
        get => sizeOverLife;
        set
        {
            sizeOverLife = value;
            sizeTable = value is null ? null : Table(value.At);
        }
    }

    /// <summary>Metres per second that are added to the particles' own velocity, such as the wind's.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>Factor of gravity; below 0 particles rise.</summary>
    public float Gravity { get; set; }

    /// <summary>Rate at which the particles' own speed dies away.</summary>
    public float Drag { get; set; }

    /// <summary>Speed of the eddies that carry particles about, in metres per second.</summary>
    public float EddySpeed { get; set; }

    /// <summary>Number of eddies in a metre.</summary>
    public float EddiesPerMetre { get; set; } = .5f;

    /// <summary>The share of the way back to this object that particles are carried each second.</summary>
    public float ReturnRate { get; set; }

    /// <summary>An object whose plane, across its up axis, particles don't fall through.</summary>
    public Transform? Floor { get; set; }

    /// <summary>The share of their speed toward the floor with which particles bounce back.</summary>
    public float Bounce { get; set; }

    /// <summary>The share of their speed along the floor that particles lose when they strike it.</summary>
    public float Grip { get; set; }

    // How particles look.

    public ParticleLook Look { get; set; }

    /// <summary>Length of a stretched particle at rest, as a multiple of its size.</summary>
    public float Length { get; set; } = 1;

    /// <summary>Metres that a stretched particle gets longer for each metre per second.</summary>
    public float LengthBySpeed { get; set; }

    /// <summary>The mesh of solid particles.</summary>
    public Mesh? Mesh { get; set; }

    /// <summary>The share of the view's height that no particle exceeds, however near it comes.</summary>
    public float MaxViewShare { get; set; } = .5f;

    /// <summary>Columns and rows of pictures in the texture, the first row on top.</summary>
    public (int Columns, int Rows) SheetGrid { get; set; } = (1, 1);

    /// <summary>Number of times that a particle goes through the pictures in its life.</summary>
    public float SheetLoops { get; set; } = 1;

    /// <summary>Whether each particle begins with a random picture.</summary>
    public bool SheetStartsAnywhere { get; set; }

    /// <summary>Returns the present size of a particle.</summary>
    public Vector3 SizeOf(in Particle particle) => particle.Size * (sizeTable?[(int)(particle.Share * TableSteps)] ?? 1);

    /// <summary>Returns the present colour of a particle.</summary>
    public Colour ColourOf(in Particle particle) =>
        colourTable is null ? particle.Colour : particle.Colour * (Colour)colourTable[(int)(particle.Share * TableSteps)];

    private static T[] Table<T>(Func<float, T> course) =>
        [.. Enumerable.Range(0, TableSteps + 1).Select(shade => course((float)shade / TableSteps))];
}
