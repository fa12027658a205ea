using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Numerics;
using Engine.Physics;

/// <summary>How long 400 balls take on their way among 400 bodies that all moved since the last frame.</summary>
internal static class Casts
{
    private const int Bodies = 400;

    public static void Run()
    {
        Dice dice = new(1);
        var walkers = new CharacterBody[Bodies];
        for (var i = 0; i < Bodies; i++)
        {
            SceneObject one = new("walker");
            one.Transform.Position = new(dice.Around(28), 0, dice.Around(28));
            walkers[i] = one.Add<CharacterBody>();
            (walkers[i].Radius, walkers[i].Centre) = (.4f, new(0, 1, 0));
        }
        var best = TimeSpan.MaxValue;
        long heap = 0;
        var hits = 0;
        for (var round = 0; round < 300; round++)
        {
            foreach (var walker in walkers) walker.Transform.Position += new Vector3(dice.Around(.05f), 0, dice.Around(.05f));
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            hits = 0;
            foreach (var walker in walkers)
                if (Cast.Sphere(walker.Transform.Position + Vector3.UnitY, .55f, Vector3.Transform(Vector3.UnitZ, Turns.Euler(0, round * 7, 0)), 3.5f, out _)) hits++;
            var taken = Stopwatch.GetElapsedTime(start);
            if (taken < best) best = taken;
            heap = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Console.WriteLine($"casts: {best.TotalMilliseconds:0.000} ms for {Bodies} balls among {Bodies} bodies, {hits} hits, {heap} bytes");
        foreach (var walker in walkers) walker.Owner.DestroyNow();
    }
}
