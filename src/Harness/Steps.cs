namespace Harness;

/// <summary>Short routines for tables in which every row needs one.</summary>
internal static class Steps
{
    public static IEnumerator<Wait> Do(Action act)
    {
        act();
        yield break;
    }

    public static IEnumerator<Wait> Rest(Wait wait)
    {
        yield return wait;
    }
}
