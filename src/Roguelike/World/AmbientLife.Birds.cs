using Content.Props;

namespace Roguelike.World;

// Birds, and the shadows that they cast on the ground.
public static partial class AmbientLife
{
    private const int MostBirds = 90;

    /// <summary>Seconds for which startled birds are there, and those of a high flock.</summary>
    private const float FleeSeconds = 7, CrossSeconds = 8;

    /// <summary>Metres of size from which the log counts a bird to a high flock, whose birds are larger.</summary>
    private const float FlockBirdSize = .65f;

    /// <summary>Flattest fall of the sunlight, as the Y of its direction. A lower sun would cast the shadows out of sight.</summary>
    private const float FlattestSun = -.35f;

    /// <summary>Metres inside the palisade over which shadows fade. Beyond it the land falls away, and mist covers the gorges.</summary>
    private const float ShadowRim = 2;

    private static readonly Colour Plumage = new(.2f, .18f, .16f);
    private static readonly Particle[] Flock = new Particle[MostBirds];

    private static ParticleSystem? birds, birdShadows;
    private static double birdsGoneAt = -1;
    private static bool shadowsCleared;

    public static int BirdsLaunched { get; private set; }

    public static int Flocks { get; private set; }

    /// <summary>Direction in which the sunlight falls, but never too flat.</summary>
    public static Vector3 SunDown
    {
        get
        {
            var light = Light.Sun;
            var direction = light != null ? light.Transform.Forward : -Vector3.UnitY;
            return Vector3.Normalize(direction with { Y = MathF.Min(direction.Y, FlattestSun) });
        }
    }

    /// <summary>Lets birds flee out of a tree's crown, away from a point.</summary>
    public static void BirdsTakeOff(Bounds crown, Vector3 from)
    {
        if (birds == null) return;
        var away = Ground.Heading(crown.Centre - from, Vector3.UnitZ);
        var count = 4 + Rng.Below(4);
        for (var i = 0; i < count; i++)
        {
            var heading = Vector3.Transform(away, Rotations.About(Vector3.UnitY, Range(-50, 50)));
            birds.Emit(new Particle
            {
                Position = crown.Centre + crown.Extents * Rng.InCube() * .6f,
                Velocity = heading * Range(3, 5.5f) + new Vector3(0, Range(1.6f, 3.2f), 0),
                Size = new(Range(.4f, .55f)),
                Lifetime = FleeSeconds,
                Colour = Plumage,
                Seed = Rng.Next(),
            });
        }
        CountFlock(count, FleeSeconds);
    }

    /// <summary>Sends a flock high over a place, so that its shadows cross the ground there.</summary>
    /// <param name="lead">Metres before the place at which the shadows begin.</param>
    public static void OverheadFlock(Vector3 focus, float lead)
    {
        if (birds == null) return;
        var heading = Rng.Heading();
        var sideways = Range(-4, 4);
        var sun = SunDown;
        var flightHeight = Range(16, 22);
        var count = 5 + Rng.Below(4);
        var ground = Ground.Flat(focus) - heading * lead + Vector3.Cross(Vector3.UnitY, heading) * sideways;
        for (var i = 0; i < count; i++)
        {
            Vector3 shadow = ground + new Vector3(Range(-3, 3), 0, Range(-3, 3));
            var height = flightHeight + Range(-1.5f, 1.5f);
            birds.Emit(new Particle
            {
                // The bird flies where the sunlight that falls on its shadow comes from.
                Position = shadow + sun * (height / sun.Y),
                Velocity = heading * Range(6, 7),
                Size = new(Range(.8f, 1)),
                Lifetime = CrossSeconds,
                Colour = Plumage,
                Seed = Rng.Next(),
            });
        }
        CountFlock(count, CrossSeconds);
        Flocks++;
    }

    /// <summary>Called every frame. Lays the shadow of every bird on the ground.</summary>
    public static void CastBirdShadows()
    {
        if (birds == null || birdShadows == null || groundPlane == null || (Clock.Now > birdsGoneAt && shadowsCleared)) return;
        var count = birds.Read(Flock);
        var sun = SunDown;
        var ground = groundPlane.Position.Y + .06f;
        foreach (ref var bird in Flock.AsSpan(0, count))
        {
            var (place, velocity, size) = (bird.Position, bird.Velocity, birds.SizeOf(bird).X);
            place += sun * (MathF.Max(place.Y - ground, 0) / -sun.Y);
            var strength = Math.Clamp((Palisade.Radius - Ground.Distance(place, groundPlane.Position)) / ShadowRim, 0, 1);
            bird = new()
            {
                Position = place with { Y = ground },
                Size = new(1.3f * size, .91f * size, 1),
                Rotation = new(0, 0, Ground.Yaw(velocity)),
                Colour = Colour.White with { A = birds.ColourOf(bird).A * strength },
            };
        }
        birdShadows.Replace(Flock.AsSpan(0, count));
        shadowsCleared = count == 0;
    }

    /// <summary>Describes for a log how many birds and shadows there are, and where.</summary>
    public static string DescribeBirds() => birds == null || birdShadows == null
        ? "no bird systems"
        : $"birds {Summary(birds)}; shadows {Summary(birdShadows)}, renderer {birdShadows.Enabled} "
            + $"{birdShadows.Look}, playing {birdShadows.IsEmitting}, sun down {SunDown.Format()}";

    private static void AddBirds(Shader plumage, Shader shade)
    {
        birds = MakeSystem("Birds", new(plumage, "Bird") { Texture = WorldTextures.BirdSheet() }, MostBirds, .06f);
        Noise(birds, .35f, .4f);
        Flap(birds, 49);
        FadeOut(birds, .8f);
        birds.Play();

        birdShadows = MakeSystem("BirdShadows", new(shade, "BirdShadow") { Texture = WorldTextures.BirdShadow() }, MostBirds, .08f);
        (birdShadows.Look, birdShadows.Colour) = (ParticleLook.Flat, Colour.Black with { A = .4f });
        birdShadows.Play();
    }

    private static void CountFlock(int count, float seconds)
    {
        BirdsLaunched += count;
        birdsGoneAt = Math.Max(birdsGoneAt, Clock.Now + seconds);
    }

    private static string Summary(ParticleSystem system)
    {
        var (large, sum) = (0, Vector3.Zero);
        foreach (ref readonly var bird in Flock.AsSpan(0, system.Read(Flock)))
            if (bird.Size.X >= FlockBirdSize) (large, sum) = (large + 1, sum + bird.Position);
        return $"{system.Count} ({large} flock-sized at {(sum / Math.Max(large, 1)).Format()})";
    }
}
