using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Effects;

/// <summary>
/// Many small things that live for a while: sparks, dust, leaves, mist. It sends them out by itself at a rate, or one by one as
/// it is told. They fly free in the world, wherever the system goes.
/// </summary>
public sealed partial class ParticleSystem : BatchRenderer
{
    private const int Shades = 64;
    private Gradient? colours;
    private Curve? sizes;
    private Vector4[]? shades;
    private float[]? growth;

    /// <summary>How many may live at a time; who comes when it is full is dropped. Setting it clears the system.</summary>
    public int Capacity
    {
        get => pool.Capacity;
        set => (pool, settled) = (new(value), 0);
    }

    // How it sends particles out.

    /// <summary>Particles each second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles for each metre that the system moves, spread along its way.</summary>
    public float RatePerMetre { get; set; }

    /// <summary>Particles that come at once at the start of every round.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds of a round.</summary>
    public float Duration { get; set; } = 5;

    /// <summary>Whether a round follows the last one until the system is stopped.</summary>
    public bool Loops { get; set; } = true;

    public bool PlaysWhenEnabled { get; set; }

    /// <summary>Begins as if it had played for a while already.</summary>
    public bool Prewarms { get; set; }

    public EmissionShape Shape { get; set; }

    /// <summary>Lets sizes, speeds and distances grow with the object.</summary>
    public bool ScalesWithObject { get; set; }

    // How particles start.

    /// <summary>In seconds.</summary>
    public Interval Lifetime { get; set; } = 5;

    /// <summary>In metres per second, the way that the shape sends them.</summary>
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

    // What becomes of them.

    /// <summary>What their colours are multiplied with in the course of their lives.</summary>
    public Gradient? ColourOverLife
    {
        get => colours;
        set
        {
            colours = value;
            shades = value is null ? null : Table(share => (Vector4)value.At(share));
        }
    }

    /// <summary>What their sizes are multiplied with in the course of their lives.</summary>
    public Curve? SizeOverLife
    {
        get => sizes;
        set
        {
            sizes = value;
            growth = value is null ? null : Table(value.At);
        }
    }

    /// <summary>A speed in the world that carries them besides their own, such as the wind.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>How strongly gravity pulls them; below 0 they rise.</summary>
    public float Gravity { get; set; }

    /// <summary>How quickly their own speed dies away.</summary>
    public float Drag { get; set; }

    /// <summary>The speed of the eddies that carry them about.</summary>
    public float Swirl { get; set; }

    /// <summary>How many eddies there are in a metre.</summary>
    public float Eddies { get; set; } = .5f;

    /// <summary>How firmly they keep to this object: the share of the way back that they are carried each second.</summary>
    public float Tether { get; set; }

    /// <summary>A plane that they don't fall through: it lies across this object's up axis.</summary>
    public Transform? Floor { get; set; }

    /// <summary>How much of their speed toward the floor they come back with.</summary>
    public float Bounce { get; set; }

    /// <summary>How much of their speed along the floor it takes when they strike it.</summary>
    public float Grip { get; set; }

    // How they look.

    public ParticleLook Look { get; set; }

    /// <summary>For stretched ones: how long they are at rest, in their own sizes.</summary>
    public float Length { get; set; } = 1;

    /// <summary>For stretched ones: how many metres longer they get for each metre per second.</summary>
    public float LengthBySpeed { get; set; }

    /// <summary>The body of solid ones.</summary>
    public Mesh? Mesh { get; set; }

    /// <summary>No picture of a particle is higher than this share of the view, however near it comes.</summary>
    public float LargestInView { get; set; } = .5f;

    /// <summary>How many pictures lie side by side in the texture, and how many rows there are, the first one on top.</summary>
    public (int Columns, int Rows) Sheet { get; set; } = (1, 1);

    /// <summary>How often they go through the pictures in their lives.</summary>
    public float SheetRounds { get; set; } = 1;

    /// <summary>Whether each begins with a picture of its own.</summary>
    public bool SheetStartsAnywhere { get; set; }

    /// <summary>How large a particle is by now.</summary>
    public Vector3 SizeOf(in Particle particle) => particle.Size * (growth?[(int)(particle.Share * Shades)] ?? 1);

    /// <summary>What colour a particle has by now.</summary>
    public Colour ColourOf(in Particle particle) =>
        shades is null ? particle.Colour : particle.Colour * (Colour)shades[(int)(particle.Share * Shades)];

    private static T[] Table<T>(Func<float, T> course) =>
        [.. Enumerable.Range(0, Shades + 1).Select(shade => course((float)shade / Shades))];
}
