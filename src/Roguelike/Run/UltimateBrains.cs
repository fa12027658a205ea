namespace Roguelike.Run;

/// <summary>Gives a great boss's giant the brain that makes him one.</summary>
internal static class UltimateBrains
{
    private static readonly Dictionary<string, Action<UlmarGiant, UltimateBoss>> Makers = [];

    public static void Register(string boss, Action<UlmarGiant, UltimateBoss> make) => Makers[boss] = make;

    public static void Make(UlmarGiant giant, UltimateBoss boss)
    {
        if (Makers.TryGetValue(boss.Id, out var make)) make(giant, boss);
    }
}
