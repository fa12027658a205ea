using Engine;

namespace Battlefield.Tests;

/// <summary>Steps the game in real time, for things that take more than one frame, such as messages on their way.</summary>
internal static class Frames
{
    public static void Step()
    {
        Game.Step();
        Thread.Sleep(1);
    }

    public static void Until(Func<bool> done)
    {
        for (var i = 0; i < 20_000 && !done(); i++) Step();
        Assert.True(done());
    }
}
