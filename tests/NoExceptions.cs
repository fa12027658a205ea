using System.Reflection;
using Engine;
using Xunit.v3;

[assembly: NoExceptions]

/// <summary>
/// Fails a test if a component threw an exception meanwhile. The game only logs exceptions and goes on, so what the test looks at may
/// still be right.
/// </summary>
internal sealed class NoExceptionsAttribute : BeforeAfterTestAttribute
{
    private static readonly List<string> Thrown = [];

    static NoExceptionsAttribute() => Log.Written += static line =>
    {
        if (line.Kind == LogKind.Exception) Thrown.Add($"{line.Message}\n{line.Stack}");
    };

    /// <summary>Returns what has been thrown so far. A test that provokes an exception calls this, so that it isn't held against it.</summary>
    public static string[] Take()
    {
        string[] thrown = [.. Thrown];
        Thrown.Clear();
        return thrown;
    }

    public override void After(MethodInfo methodUnderTest, IXunitTest test) => Assert.Empty(Take());
}
