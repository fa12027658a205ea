namespace Roguelike.Run;

/// <summary>Whoever has news for the players tells it here; whoever shows news listens. Neither knows the other.</summary>
public static class Herald
{
    public static event Action<News>? Told;

    /// <summary>Tells those who play on this machine.</summary>
    public static void Tell(News news) => Told?.Invoke(news);

    public static void Tell(string line, float seconds) => Tell(new News.Line(line, seconds));

    /// <summary>Tells everybody, wherever he plays.</summary>
    public static void TellAll(string line, float seconds)
    {
        Tell(line, seconds);
        CoopFx.SendReward(line);
    }
}
