using System.Runtime;

namespace Engine.Tests;

public sealed class CodeWarmupTests
{
    private static bool hasRun;

    [Fact]
    public void Prepared_routines_are_not_compiled_when_they_are_first_used()
    {
        CodeWarmup.Compile(typeof(CodeWarmupTests).Assembly);
        Assert.False(hasRun);
        var before = Compiled();
        before = Compiled();
        using var routine = Steps();
        routine.MoveNext();
        Assert.Equal(0, Compiled() - before);
        Assert.True(hasRun);

        static long Compiled() => JitInfo.GetCompiledMethodCount(currentThread: true);
    }

    private static IEnumerator<int> Steps()
    {
        hasRun = true;
        yield return 1;
    }
}
