using Application;
using Application.Game.Lobby;
using Engine.Canvas;

namespace Harness.Lobby.Walk;

// A short match against a bot, which proves a build for players. It leaves two pictures and a verdict.
public sealed partial class LobbyWalk
{
    private const string InPlayersBuild = "--varrow-pvp-bot-smoke", Result = "--varrow-pvp-bot-smoke-result=";

    /// <summary>Most pixels of height for the places in a duel, whose players want to see the land over which they will fight.</summary>
    private const float HighestSeats = 100;

    private string stage = "load";

    private static string VerdictFile => Path.GetFullPath(
        new LaunchOptions(Platform.Current.Arguments).ValueAfter(Result)
        ?? Path.Combine(Platform.Current.DataFolder, "pvp-bot-player-smoke.json"));

    /// <summary>Returns the height of the part of the panel where bots are seated, or 0 if it isn't there.</summary>
    private static float SeatsHeight => HeightOf("BotLobbyRoot");

    private static float HeightOf(string part) => Find.All<Box>().FirstOrDefault(box => box.Name == part).OrNull()?.Size.Y ?? 0;

    private IEnumerator<Wait> PlayBot()
    {
        // A players' build is started without the name of a scene.
        if (Game.Scene.Name != PvPArenaCatalog.Duel) Game.Load(PvPArenaCatalog.Duel);
        stage = "composition";
        yield return Wait.For(Until(static () => Shown is not null, "authored PvP composition", BattleTime));
        stage = "create-bot-lobby";
        yield return Wait.For(OpenBotLobby());
        stage = "reserve-bot-slot";
        yield return Wait.For(Press(Seats[0], "authored bot slot", static () => Shown!.Session.BotLobby.Slots[1].IsBot));
        stage = "bot-lobby-layout";
        yield return Wait.For(Look("pvp-bot-lobby-render"));
        if (SeatsHeight <= 0) throw new InvalidOperationException("The authored bot lobby was not visible.");
        if (SeatsHeight > HighestSeats) throw new InvalidOperationException($"Bot controls consumed {SeatsHeight:0.#} px vertically.");
        if (HeightOf("BrowserRoot") is > 0 and var browser)
            throw new InvalidOperationException($"Practice retained the full browser: panel={browser:0.#} px, browserVisible=True.");
        stage = "start-bot-match";
        yield return Wait.For(StartPractice());
        stage = "bot-lobby-dismissal";
        if (SeatsHeight > 0) throw new InvalidOperationException("Bot configuration remained over the running match.");
        stage = "arena-ranges";
        yield return Wait.For(LookAtRanges());
        stage = "complete";
    }

    private void SaveVerdict(string? fault)
    {
        // The stage says what the walk waited for in vain, and the panel may say why.
        var words = fault is null || walk.Failure is TimeoutException ? Shown?.Words : null;
        Verdict verdict = new(fault is null ? "Passed" : "Failed", stage, string.IsNullOrEmpty(words) ? fault ?? "" : words);
        File.WriteAllText(VerdictFile, Json.Write(verdict, pretty: true));
        Log.Info($"[PvPBotPlayerSmoke] {verdict.Result}: {verdict.Stage} - {verdict.Message}");
    }

    private sealed record Verdict(string Result, string Stage, string Message);
}
