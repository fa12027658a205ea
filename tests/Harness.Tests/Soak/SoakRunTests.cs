using Engine;
using Harness.Soak;

namespace Harness.Tests.Soak;

public sealed class SoakRunTests
{
    /// <summary>The game only logs exceptions and goes on, in battles to their end.</summary>
    [Fact]
    public void An_exception_in_the_game_is_a_fault()
    {
        List<string> errors = [];
        Log.Written += Listen;
        var soak = new SceneObject("Soak").Add<SoakRun>();
        Game.Step();
        soak.Run(Fail());
        Game.Step();
        soak.Owner.DestroyNow();
        Log.Written -= Listen;
        Assert.Single(NoExceptionsAttribute.Take());
        Assert.Equal(["[Soak] exceptions: InvalidOperationException: no such foe"], errors);

        void Listen(LogLine line)
        {
            if (line.Kind == LogKind.Error) errors.Add(line.Message);
        }

        static IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("no such foe");
        }
    }
}
