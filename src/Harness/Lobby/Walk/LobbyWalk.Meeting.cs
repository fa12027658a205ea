using System.Numerics;
using Application.Game.Lobby;
using Battlefield.Campaign;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine.Canvas;
using Engine.Input;

namespace Harness.Lobby.Walk;

// Two strangers on two machines, each with nothing but a pointer, from the title screen until both have sent warriors.
public sealed partial class LobbyWalk
{
    /// <summary>Seconds to wait for the other player, who may still be on his way.</summary>
    private const float OpponentTimeout = 90;

    /// <summary>Seconds that suffice for a battle until the last house falls, at any pace.</summary>
    private const float MatchTimeout = 1200;

    /// <summary>Places of the villages whose warriors were seen. By the time that all have sent some, the first may be inside their tower.</summary>
    private readonly HashSet<int> senders = [];

    private static bool HasSentMen => Game.Scene.First<Commander>().OrNull()?.LocalVillage.OrNull()?.OwnedWarriors.Any() == true;

    private IEnumerator<Wait> Meet(string role)
    {
        yield return Wait.For(Until(
            static () => Game.Scene.Name == CampaignScenes.MainMenu && ButtonNamed("ARENA") != null, "the first screen", BattleTime));
        yield return Wait.For(Look($"{role}-01-title"));
        yield return Wait.For(Press("ARENA", "the arena", static () => Shown is not null, BattleTime));
        var arena = After("-arena") ?? PvPArenaCatalog.Duel;
        while (Game.Scene.Name != arena)
        {
            var previousArena = Game.Scene.Name;
            yield return Wait.For(Press("Arena", "the next arena", () => Game.Scene.Name != previousArena && Shown is not null, BattleTime));
        }
        yield return Wait.For(SayName(role));
        yield return Wait.For(Look($"{role}-02-arena"));
        if (role == "host") yield return Wait.For(OpenChallenge());
        else yield return Wait.For(AcceptChallenge(role));
        yield return Wait.For(Until(static () => Match.IsRunning, "the match to begin", OpponentTimeout));
        Run(RememberSenders());
        yield return Wait.For(Look($"{role}-05-match"));
        yield return Wait.For(SendMen());
        yield return Wait.For(Look($"{role}-06-men"));
        // The other player must have sent his warriors as well.
        yield return Wait.For(Until(
            () => Match.Participants.Index().All(one => one.Item.Presence == Presence.Bot || senders.Contains(one.Index)),
            "men of the others", OpponentTimeout));
        yield return Wait.For(Look($"{role}-07-both"));
        if (Has("-duellist")) yield return Wait.For(PlayToTheEnd(role));
        // The first to leave gives up the match, so he waits until the other has saved his last picture.
        var othersPicture = PictureOf($"{(role == "host" ? "guest" : "host")}-{(Has("-duellist") ? "09-again" : "07-both")}");
        yield return Wait.For(Until(() => File.Exists(othersPicture), "the other to have seen as much", OpponentTimeout));
    }

    /// <summary>Waits until the bots of both players have fought the match to its end, and then goes back to the lobby.</summary>
    private IEnumerator<Wait> PlayToTheEnd(string role)
    {
        yield return Wait.For(Until(static () => ButtonNamed("Play again") != null, "the last page", MatchTimeout));
        yield return Wait.For(Look($"{role}-08-end"));
        yield return Wait.For(Press("Play again", "the lobby", static () => Shown is { Session.SessionActive: false }, BattleTime));
        yield return Wait.For(Look($"{role}-09-again"));
    }

    private IEnumerator<Wait> RememberSenders()
    {
        while (Game.Scene.First<ArenaMatch>().OrNull() is { } match)
        {
            for (var place = 0; place < match.Villages.Count; place++)
                if (match.Villages[place].OwnedWarriors.Any()) senders.Add(place);
            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> SayName(string role)
    {
        var field = Find.All<TextField>().First(static field => field.Name == "NameInput");
        var (low, high) = field.Get<Box>()!.OnScreen();
        yield return Wait.For(hand.Press((low + high) / 2));
        yield return Wait.For(Until(() => TextField.Active == field, "the line for a name"));
        field.Text = "";
        Input.Type(role == "host" ? "Ida" : "Beka");
        yield return Wait.For(Until(static () => PlayerName.Current is "Ida" or "Beka", "a name"));
        field.Leave();
    }

    private IEnumerator<Wait> OpenChallenge()
    {
        yield return Wait.For(Press(
            "Create Challenge", "an open challenge", static () => Shown is { Session.SessionActive: true, IsBusy: false }, BattleTime));
        yield return Wait.For(Look("host-03-waits"));
        if (!PvPArenaCatalog.IsFourSlot(Game.Scene.Name)) yield break;
        yield return Wait.For(Until(static () => Shown?.Session.BotLobby.Slots is [_, { IsOpen: false }, ..], "a challenger", OpponentTimeout));
        yield return Wait.For(Press("Second Bot Slot", "a bot", static () => Shown?.Session.BotLobby.Slots is [_, _, { IsBot: true }, _]));
        yield return Wait.For(Press("Third Bot Slot", "another bot", static () => Shown?.Session.BotLobby.Slots is [_, _, _, { IsBot: true }]));
        yield return Wait.For(Look("host-04-places"));
        yield return Wait.For(Press("Start Practice", "the match to begin", static () => Match.IsRunning));
    }

    private IEnumerator<Wait> AcceptChallenge(string role)
    {
        yield return Wait.For(Until(static () => Shown is { Session.Challenges.Count: > 0 }, "somebody's challenge", OpponentTimeout));
        yield return Wait.For(Look($"{role}-03-challenge"));
        yield return Wait.For(Press(
            "Accept", "a place in the match", static () => Shown is { Session.SessionActive: true, IsBusy: false }, BattleTime));
        yield return Wait.For(Look($"{role}-04-waits"));
        if (!PvPArenaCatalog.IsFourSlot(Game.Scene.Name)) yield break;
        yield return Wait.For(Until(static () => Shown is { Session.BotLobby.IsActive: true }, "to see who sits where", OpponentTimeout));
        yield return Wait.For(Look($"{role}-04-places"));
    }

    /// <summary>Selects the nearest tower or ruin on the screen, and sends builders there.</summary>
    private IEnumerator<Wait> SendMen()
    {
        var home = Game.Scene.First<Commander>()!.LocalVillage!.Transform.Position;
        yield return Wait.For(Until(static () => Game.Scene.First<OpeningView>().OrNull() is { HasEnded: true }, "a view that stands still"));
        foreach (var tower in Find.All<Tower>().OrderBy(tower => Vector3.Distance(tower.Transform.Position, home)))
        {
            var screenPoint = Camera.Main!.WorldToScreen(tower.Transform.Position);
            Vector2 pixel = new(screenPoint.X, screenPoint.Y);
            List<Graphic> graphics = [];
            PointerEvents.Find(pixel, graphics);
            if (screenPoint.Z <= 0 || pixel.X < 0 || pixel.Y < 0 || pixel.X > Screen.Width || pixel.Y > Screen.Height
                || graphics.Exists(static one => PointerEvents.TargetOf(one) is Button)) continue;
            yield return Wait.For(hand.Press(pixel));
            break;
        }
        yield return Wait.For(Press("BUILDER", "men on their way", static () => HasSentMen));
    }
}
