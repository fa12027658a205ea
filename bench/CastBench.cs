using System.Numerics;
using Engine;
using Engine.Numerics;
using Engine.Physics;

namespace Bench;

/// <summary>Measures 400 walking bodies, each of which casts a sphere ahead of itself among the others.</summary>
internal static class CastBench
{
    private const int Bodies = 400, Frames = 600;

    public static void Run()
    {
        Dice dice = new(1);
        var walkers = new CharacterBody[Bodies];
        for (var i = 0; i < Bodies; i++)
        {
            SceneObject one = new("Walker");
            one.Transform.Position = new(dice.Around(28), 0, dice.Around(28));
            walkers[i] = one.Add<CharacterBody>();
            (walkers[i].Radius, walkers[i].Centre) = (.4f, new(0, 1, 0));
        }
        var (frame, hits) = (0, 0);
        for (var i = 0; i < Frames; i++) Both();
        var taken = Measure.Bytes(1, Both);
        Console.WriteLine($"  {hits} of {Bodies} balls hit, {taken} bytes");
        Measure.Print($"{Bodies} casts", Measure.Times(Frames, Look));
        Measure.Print($"{Bodies} steps of walkers", Measure.Times(Frames, Walk));
        foreach (var walker in walkers) walker.Owner.DestroyNow();

        void Both()
        {
            Walk();
            Look();
        }

        void Look()
        {
            hits = 0;
            frame++;
            foreach (var walker in walkers)
                if (Cast.Sphere(walker.Transform.Position + Vector3.UnitY, .55f, Ahead(walker), 3.5f, out _)) hits++;
        }

        void Walk()
        {
            frame++;
            foreach (var walker in walkers) walker.Move(Ahead(walker) * .1f);
        }

        Vector3 Ahead(CharacterBody walker) => Vector3.Transform(Vector3.UnitZ, Rotations.Euler(0, frame * 7 + walker.Id * 50, 0));
    }
}
