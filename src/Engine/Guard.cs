namespace Engine;

/// <summary>Runs what games wrote so that an error in it ends only that call.</summary>
internal static class Guard
{
    public static void Call<T>(T target, Action<T> call)
    {
        try
        {
            call(target);
        }
        catch (Exception error)
        {
            Log.Exception(error, target as EngineObject);
        }
    }
}
