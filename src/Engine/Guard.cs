namespace Engine;

/// <summary>Calls a game's own code, so that an exception in it is logged and ends only that call.</summary>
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
