namespace Roguelike.Run;

/// <summary>Passes news for the players on to the interface, so that neither the game nor the interface needs to know the other.</summary>
public static class NewsFeed
{
    public static event Action<News>? Announced;

    /// <summary>Tells the players of this machine.</summary>
    public static void Tell(News news) => Announced?.Invoke(news);

    public static void Tell(string line, float seconds) => Tell(new News.Line(line, seconds));

    /// <summary>Tells the players of all machines.</summary>
    public static void TellAll(string line, float seconds)
    {
        Tell(line, seconds);
        CoopFx.SendReward(line);
    }
}
