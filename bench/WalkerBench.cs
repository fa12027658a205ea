using System.Numerics;
using Engine;
using Engine.Navigation;
using Engine.Numerics;

namespace Bench;

/// <summary>Measures a step of a crowd that goes through two gates, a third of it in the opposite direction.</summary>
internal static class WalkerBench
{
    private const float Side = 200;

    private static readonly Vector2 South = new(70, 35), North = new(130, 165);

    private static readonly Footprint[] Wall =
    [
        new(new(33, 100), new(66, 3)), new(new(100, 100), new(60, 3)), new(new(167, 100), new(66, 3)),
    ];

    public static void Run()
    {
        foreach (var count in new[] { 500, 2000 }) Cross(count);
    }

    private static void Cross(int count)
    {
        const int Most = 5000;
        SceneObject land = new("Land");
        WalkGround ground = new(default, new(Side), static (x, z) => Noise.Soft(x * .03f, z * .03f) * 5);
        ground.Close(Wall);
        var crowd = land.Add<Crowd>();
        crowd.Settle(ground);
        Dice dice = new(7);
        for (var i = 0; i < count; i++)
        {
            var (from, to) = i % 3 == 0 ? (North, South) : (South, North);
            var walker = new SceneObject("Walker", land.Transform).Add<Walker>();
            walker.Enter(crowd, crowd.Place(from + new Vector2(dice.Around(55), dice.Around(25))));
            (walker.Speed, walker.Radius, walker.StoppingDistance) = (dice.Vary(4.5f, .15f), dice.Vary(.45f, .15f), 3);
            walker.SendTo(crowd.Place(to));
        }
        List<double> times = new(Most);
        while (times.Count < Most && crowd.Walkers.Any(static walker => !walker.HasArrived)) times.Add(Measure.Times(1, () => crowd.Advance()).Best);
        var arrived = crowd.Walkers.Count(static walker => walker.HasArrived);
        var seconds = times.Count * Crowd.StepSeconds;
        times.Sort();
        Console.WriteLine(
            $"  {count} walkers: {arrived} there after {seconds:0} s; a step takes {times[times.Count / 2]:0.00} ms, 99 of 100 at most "
            + $"{times[times.Count * 99 / 100]:0.00} ms");
        land.DestroyNow();
    }
}
