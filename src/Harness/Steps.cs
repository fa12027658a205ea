namespace Harness;

/// <summary>The shortest routines, for tables in which every row has one.</summary>
internal static class Steps
{
    public static IEnumerator<Wait> Now(Action act)
    {
        act();
        yield break;
    }

    public static IEnumerator<Wait> Rest(Wait wait)
    {
        yield return wait;
    }
}
