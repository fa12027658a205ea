using Engine;

namespace Bench;

/// <summary>Measures a frame with 2,000 objects, a quarter of which do something.</summary>
internal static class ObjectBench
{
    private const int Objects = 2000, Busy = 500;

    public static void Run()
    {
        for (var i = 0; i < Objects; i++)
        {
            SceneObject thing = new($"Thing{i}");
            if (i < Busy) thing.Add<Turning>();
        }
        Measure.Print("a frame of 2,000 objects, 500 updated", Measure.Times(600, Game.Step));
        Console.WriteLine($"  on the heap {Measure.Bytes(1, Game.Step)} bytes a frame");
    }

    private sealed class Turning : Component
    {
        protected override void OnUpdate() => Transform.LocalPosition += new System.Numerics.Vector3(0, Clock.Delta, 0);
    }
}
