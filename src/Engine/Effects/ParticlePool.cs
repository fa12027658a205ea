using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Lanes = System.Runtime.Intrinsics.Vector256<float>;

namespace Engine.Effects;

/// <summary>The particles of one system, oldest first, up to a fixed number.</summary>
internal sealed class ParticlePool(int capacity)
{
    private const int LaneCount = 8;

    /// <summary>Brings eddies to about the speed that was asked for, since along each axis they are the sum of two waves.</summary>
    private const float EddyFactor = .6f;

    /// <summary>Share of its speed that the air gains with every metre above the floor, up to all of it.</summary>
    private const float FreedomPerMetre = 4;

    /// <summary>Most by which the phases of two tethered particles differ.</summary>
    private static readonly Lanes OwnEddies = Vector256.Create(100f);
    private static readonly Lanes LaneNumbers = Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7);

    public int Capacity { get; } = capacity;

    public int Count { get; private set; }

    public VectorRows Position { get; } = new(Room(capacity));

    public VectorRows Velocity { get; } = new(Room(capacity));

    public VectorRows Size { get; } = new(Room(capacity));

    public VectorRows Rotation { get; } = new(Room(capacity));

    public VectorRows Spin { get; } = new(Room(capacity));

    public float[] Age { get; } = new float[Room(capacity)];

    public float[] Lifetime { get; } = new float[Room(capacity)];

    public float[] Seed { get; } = new float[Room(capacity)];

    public Vector4[] Colour { get; } = new Vector4[Room(capacity)];

    /// <summary>Adds a particle, unless the pool is full.</summary>
    public void Add(in Particle particle)
    {
        if (Count >= Capacity) return;
        var index = Count++;
        Position[index] = particle.Position;
        Velocity[index] = particle.Velocity;
        Size[index] = particle.Size;
        Rotation[index] = particle.Rotation;
        Spin[index] = particle.Spin;
        (Age[index], Lifetime[index], Seed[index], Colour[index]) =
            (particle.Age, particle.Lifetime, particle.Seed, particle.Colour);
    }

    public Particle Read(int index) => new()
    {
        Position = Position[index],
        Velocity = Velocity[index],
        Size = Size[index],
        Rotation = Rotation[index],
        Spin = Spin[index],
        Age = Age[index],
        Lifetime = Lifetime[index],
        Seed = Seed[index],
        Colour = Colour[index],
    };

    public void Clear() => Count = 0;

    /// <summary>Moves all particles by the same way.</summary>
    public void Shift(Vector3 way)
    {
        for (var i = 0; i < Count; i++) Position[i] += way;
    }

    /// <summary>Moves the first <paramref name="count"/> particles; those after them are new and wait for the next time.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Move(int count, float seconds, in Forces forces)
    {
        float[] x = Position.X, y = Position.Y, z = Position.Z, velocitiesX = Velocity.X, velocitiesY = Velocity.Y, velocitiesZ = Velocity.Z;
        var speedKept = Vector256.Create(MathF.Exp(-forces.Drag * seconds));
        var (accelerationX, accelerationY, accelerationZ) = Spread(forces.Acceleration);
        var (driftX, driftY, driftZ) = Spread(forces.Drift);
        var (homeX, homeY, homeZ) = Spread(forces.Home);
        var hasFloor = forces.Floor.Normal != Vector3.Zero;
        for (var i = 0; i < count; i += LaneCount)
        {
            var isMoved = Vector256.LessThan(LaneNumbers, Vector256.Create((float)(count - i)));
            var time = Vector256.ConditionalSelect(isMoved, Vector256.Create(seconds), Lanes.Zero);
            var factor = Vector256.ConditionalSelect(isMoved, speedKept, Lanes.One);
            Lanes placeX = Load(x, i), placeY = Load(y, i), placeZ = Load(z, i);
            var velocityX = Load(velocitiesX, i) * factor + accelerationX * time;
            var velocityY = Load(velocitiesY, i) * factor + accelerationY * time;
            var velocityZ = Load(velocitiesZ, i) * factor + accelerationZ * time;
            Lanes airX = driftX, airY = driftY, airZ = driftZ;
            if (forces.EddySpeed != 0)
            {
                // In this flow of eddies particles gather nowhere: as much air leaves each place as enters it.
                Lanes scale = Vector256.Create(forces.EddiesPerMetre * MathF.PI), phase = Vector256.Create(forces.Phase);
                // A common flow would draw tethered particles into a single thread, so each has eddies of its own.
                if (forces.ReturnRate != 0) phase += Load(Seed, i) * OwnEddies;
                // The axes change at paces of their own, all whole tenths, so that the phase can begin anew after ten turns.
                var (sineX, cosineX) = Vector256.SinCos(placeX * scale + phase);
                var (sineY, cosineY) = Vector256.SinCos(placeY * scale + phase * 1.3f);
                var (sineZ, cosineZ) = Vector256.SinCos(placeZ * scale - phase * .7f);
                var eddySpeed = Vector256.Create(forces.EddySpeed * EddyFactor);
                airX += (sineZ + cosineY) * eddySpeed;
                airY += (sineX + cosineZ) * eddySpeed;
                airZ += (sineY + cosineX) * eddySpeed;
            }
            var turnTime = time;
            if (hasFloor)
            {
                // Close to the floor the air rests and nothing turns, so that fallen particles lie still.
                var height = Height(forces.Floor, placeX, placeY, placeZ);
                var freedom = Vector256.Clamp(height * Vector256.Create(FreedomPerMetre), Lanes.Zero, Lanes.One);
                (airX, airY, airZ, turnTime) = (airX * freedom, airY * freedom, airZ * freedom, time * freedom);
            }
            if (forces.ReturnRate != 0)
            {
                var tether = Vector256.Create(forces.ReturnRate);
                airX += (homeX - placeX) * tether;
                airY += (homeY - placeY) * tether;
                airZ += (homeZ - placeZ) * tether;
            }
            placeX += (velocityX + airX) * time;
            placeY += (velocityY + airY) * time;
            placeZ += (velocityZ + airZ) * time;
            if (hasFloor) Land(forces, ref placeX, ref placeY, ref placeZ, ref velocityX, ref velocityY, ref velocityZ);
            placeX.CopyTo(x, i);
            placeY.CopyTo(y, i);
            placeZ.CopyTo(z, i);
            velocityX.CopyTo(velocitiesX, i);
            velocityY.CopyTo(velocitiesY, i);
            velocityZ.CopyTo(velocitiesZ, i);
            (Load(Age, i) + time).CopyTo(Age, i);
            (Load(Rotation.X, i) + Load(Spin.X, i) * turnTime).CopyTo(Rotation.X, i);
            (Load(Rotation.Y, i) + Load(Spin.Y, i) * turnTime).CopyTo(Rotation.Y, i);
            (Load(Rotation.Z, i) + Load(Spin.Z, i) * turnTime).CopyTo(Rotation.Z, i);
        }
    }

    /// <summary>Removes particles whose life is over; the others keep their order, so that nothing flickers.</summary>
    public void RemoveExpired()
    {
        var kept = 0;
        while (kept < Count && Age[kept] < Lifetime[kept]) kept++;
        for (var i = kept + 1; i < Count; i++)
            if (Age[i] < Lifetime[i]) Copy(i, kept++);
        Count = Math.Min(Count, kept);
    }

    private static int Room(int capacity) => (capacity + LaneCount - 1) / LaneCount * LaneCount;

    private static (Lanes X, Lanes Y, Lanes Z) Spread(Vector3 vector) =>
        (Vector256.Create(vector.X), Vector256.Create(vector.Y), Vector256.Create(vector.Z));

    private static Lanes Load(float[] row, int index) => Vector256.Create(row, index);

    private static Lanes Height(Plane floor, Lanes placeX, Lanes placeY, Lanes placeZ)
    {
        var (normalX, normalY, normalZ) = Spread(floor.Normal);
        return placeX * normalX + placeY * normalY + placeZ * normalZ + Vector256.Create(floor.D);
    }

    /// <summary>Lifts particles that are below the floor back onto it, and lets those that fell bounce.</summary>
    private static void Land(
        in Forces forces, ref Lanes placeX, ref Lanes placeY, ref Lanes placeZ, ref Lanes velocityX, ref Lanes velocityY, ref Lanes velocityZ)
    {
        var (normalX, normalY, normalZ) = Spread(forces.Floor.Normal);
        var height = Height(forces.Floor, placeX, placeY, placeZ);
        var under = Vector256.LessThan(height, Lanes.Zero);
        if (under == Lanes.Zero) return;
        var outwardSpeed = velocityX * normalX + velocityY * normalY + velocityZ * normalZ;
        var strikes = under & Vector256.LessThan(outwardSpeed, Lanes.Zero);
        var lift = Vector256.ConditionalSelect(under, -height, Lanes.Zero);
        var slide = Vector256.ConditionalSelect(strikes, Vector256.Create(1 - forces.Grip), Lanes.One);
        // The speed along the floor shrinks by the grip, the speed toward it turns round.
        var push = Vector256.ConditionalSelect(strikes, -outwardSpeed * (slide + Vector256.Create(forces.Bounce)), Lanes.Zero);
        placeX += normalX * lift;
        placeY += normalY * lift;
        placeZ += normalZ * lift;
        velocityX = velocityX * slide + normalX * push;
        velocityY = velocityY * slide + normalY * push;
        velocityZ = velocityZ * slide + normalZ * push;
    }

    private void Copy(int from, int to)
    {
        Position[to] = Position[from];
        Velocity[to] = Velocity[from];
        Size[to] = Size[from];
        Rotation[to] = Rotation[from];
        Spin[to] = Spin[from];
        (Age[to], Lifetime[to], Seed[to], Colour[to]) = (Age[from], Lifetime[from], Seed[from], Colour[from]);
    }
}
