using System.Numerics;
using Engine.Navigation;
using Engine.Numerics;

namespace Engine.Tests.Navigation;

/// <summary>Hilly test land of 120 by 80 m, divided into south and north by a wall with two gates.</summary>
internal sealed class Hollow : IDisposable
{
    public static readonly Vector2 South = new(50, 15), North = new(70, 65);

    private static readonly Footprint[] Wall =
    [
        new(new(14, 40), new(28, 2)), new(new(60, 40), new(56, 2)), new(new(106, 40), new(28, 2)),
    ];

    private readonly SceneObject root = new("Hollow");

    public Hollow(Func<float, float, float>? hardness = null)
    {
        Clock.FixedFrameSeconds = Clock.FixedDelta;
        Clock.Scale = 1;
        Ground = new(default, new(120, 80), static (x, z) => Noise.Soft(x * .05f, z * .05f) * 3, hardness);
        Ground.Close(Wall);
        Crowd = root.Add<Crowd>();
        Crowd.Settle(Ground);
    }

    /// <summary>The middle of each gate, which is four metres wide.</summary>
    public static Vector2[] Gates { get; } = [new(30, 40), new(90, 40)];

    public WalkGround Ground { get; }

    public Crowd Crowd { get; }

    public Walker Enter(Vector2 at, Vector2? goal = null)
    {
        var walker = new SceneObject("Walker", root.Transform).Add<Walker>();
        Assert.True(walker.Enter(Crowd, Crowd.Place(at)));
        if (goal is { } place) Assert.True(walker.SendTo(Crowd.Place(place)));
        return walker;
    }

    /// <summary>Lets all walkers go on until a condition is met. Returns false if it isn't within the given seconds.</summary>
    public bool Within(float seconds, Func<bool> until)
    {
        for (var step = 0; step * Crowd.StepSeconds < seconds && !until(); step++) Crowd.Advance();
        return until();
    }

    public void Dispose() => root.DestroyNow();
}
