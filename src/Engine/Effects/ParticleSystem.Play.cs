using System.Numerics;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Effects;

public sealed partial class ParticleSystem
{
    /// <summary>Metres in a frame beyond which the object was put elsewhere, and its particles go along.</summary>
    private const float LeapMetres = 100;

    /// <summary>Radians by which the eddies' phase turns in a second.</summary>
    private const float EddyPace = .6f;

    /// <summary>Seconds for ten whole turns of the phase, after which all eddies are as they were at first.</summary>
    private const float EddyRound = 10 * MathF.Tau / EddyPace;

    private static readonly List<ParticleSystem> Playing = [];
    private readonly Dice dice;
    private ParticlePool pool = new(1000);

    /// <summary>Number of particles that were there in the last frame; newer ones don't move yet.</summary>
    private int oldCount;

    private float roundTime, dueParticles, eddyPhase;
    private Vector3 lastPosition;

    static ParticleSystem() => Stages.Effects += static () =>
    {
        for (var i = 0; i < Playing.Count; i++)
            if (!Playing[i].IsPaused) Playing[i].Advance(Clock.Delta);
    };

    public ParticleSystem() => dice = new(Id);

    /// <summary>Whether the system sends particles out by itself.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>Whether the system sends particles out or still has living ones.</summary>
    public bool IsAlive => IsEmitting || Count > 0;

    /// <summary>Whether all particles are held where they are.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Number of living particles.</summary>
    public int Count => pool.Count;

    public void Play()
    {
        IsPaused = false;
        if (IsEmitting || !IsActiveAndEnabled) return;
        (IsEmitting, roundTime, dueParticles, lastPosition) = (true, 0, 0, Transform.Position);
        if (Burst > 0) Emit(Burst);
        if (Prewarms && Loops) Prewarm();
    }

    /// <summary>Sends no more particles out; the living ones live on.</summary>
    public void Stop() => IsEmitting = false;

    /// <summary>Removes all living particles.</summary>
    public void Clear()
    {
        pool.Clear();
        oldCount = 0;
    }

    /// <summary>Adds a single particle, also while the system itself sends none out. A full system drops it.</summary>
    public void Emit(in Particle particle) => pool.Add(particle);

    /// <summary>Adds particles made by the system's own settings.</summary>
    public void Emit(int count)
    {
        for (var i = 0; i < count; i++) pool.Add(Make(Transform.Position, 0));
    }

    /// <summary>Copies the living particles, as far as there is room, and returns their number.</summary>
    public int Read(Span<Particle> into)
    {
        var count = Math.Min(into.Length, Count);
        for (var i = 0; i < count; i++) into[i] = pool.Read(i);
        return count;
    }

    /// <summary>Replaces all living particles.</summary>
    public void Replace(ReadOnlySpan<Particle> particles)
    {
        Clear();
        foreach (ref readonly var particle in particles) pool.Add(particle);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Playing.Add(this);
        if (PlaysWhenEnabled) Play();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Playing.Remove(this);
        Stop();
        Clear();
    }

    private void Advance(float seconds)
    {
        if (seconds <= 0 || !IsAlive) return;
        var scale = ScalesWithObject ? Transform.Scale.X : 1;
        eddyPhase = (eddyPhase + seconds) % EddyRound;
        if (Count > 0)
        {
            pool.Move(oldCount, seconds, new(
                Acceleration: PhysicsSpace.Main.Gravity * (Gravity * scale), Drag, Drift * scale,
                EddySpeed * scale, EddiesPerMetre / scale, Phase: eddyPhase * EddyPace,
                Home: Transform.Position, ReturnRate,
                Floor.OrNull() is { } floor ? new(floor.Up, -Vector3.Dot(floor.Up, floor.Position)) : default, Bounce, Grip));
            pool.RemoveExpired();
        }
        if (IsEmitting) SendOut(seconds);
        oldCount = Count;
    }

    private void SendOut(float seconds)
    {
        var here = Transform.Position;
        var moved = here - lastPosition;
        if (moved.Length() > LeapMetres)
        {
            pool.Shift(moved);
            moved = default;
        }
        roundTime += seconds;
        if (roundTime >= Duration)
        {
            if (!Loops) Stop();
            else if (Burst > 0) Emit(Burst);
            roundTime = Duration > 0 ? roundTime % Duration : 0;
        }
        dueParticles += Rate * seconds + RatePerMetre * moved.Length();
        var count = (int)dueParticles;
        dueParticles -= count;
        // New particles are spread over the frame and the system's way, so that they come evenly at any frame rate.
        for (var i = 0; i < count; i++)
        {
            var ago = (i + dice.Next()) / count;
            pool.Add(Make(here - moved * ago, seconds * ago));
        }
        lastPosition = here;
    }

    private void Prewarm()
    {
        const float Step = .1f;
        for (var passed = 0f; passed < Lifetime.High; passed += Step) Advance(Step);
    }

    /// <summary>Makes a particle that the system sent out from a place some seconds ago.</summary>
    private Particle Make(Vector3 from, float ago)
    {
        var scale = ScalesWithObject ? Transform.Scale.X : 1;
        var (place, direction) = Shape.Pick(dice);
        var velocity = Transform.DirectionToWorld(direction) * (Speed.At(dice.Next()) * scale);
        return new()
        {
            Position = from + Transform.DirectionToWorld(place * scale) + velocity * ago,
            Velocity = velocity,
            Size = Proportions * (Size.At(dice.Next()) * scale),
            Rotation = new(0, 0, Angle.At(dice.Next())),
            Spin = new(0, 0, Spin.At(dice.Next())),
            Lifetime = Lifetime.At(dice.Next()),
            Age = ago,
            Colour = OtherColour is { } other ? Colour.Mix(Colour, other, dice.Next()) : Colour,
            Seed = dice.Next(),
        };
    }
}
