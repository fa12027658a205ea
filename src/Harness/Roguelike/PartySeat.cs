namespace Harness.Roguelike;

/// <summary>How a game gets its hero into a session of several, and has him play there.</summary>
internal static class PartySeat
{
    /// <summary>This game's own hero in the session.</summary>
    public static HeroNetwork? Own => Find.All<HeroNetwork>().FirstOrDefault(static hero => hero.Net.IsMine);

    /// <summary>To be asked every frame, for the host may not be there yet: whether the own hero stands in a session.</summary>
    public static bool Take(Action<RoguelikeGameController> ask)
    {
        if (!RoguelikeNetworkManager.IsNetworkActive && Find.First<RoguelikeGameController>() is { State: RunState.Title } game) ask(game);
        return Own != null;
    }

    /// <summary>A guest's bot presses buttons for the host to hear.</summary>
    public static void LetBotPlay(bool seekChests, BotProfile profile)
    {
        var own = Own!;
        var hero = own.Get<PlayerController>()!;
        BotCommandSource bot = new(hero, seekChests, profile);
        if (RoguelikeNetworkManager.IsRemoteClient) own.LocalSampler = bot;
        else hero.CommandSource = bot;
    }
}
