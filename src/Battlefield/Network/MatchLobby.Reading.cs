using Application.Game.Lobby;
using Application.Match.Worker;
using Battlefield.Match;
using Domain.Match.Session;

namespace Battlefield.Network;

// Collects what the lobby shows, and tells its observers of every change.
public sealed partial class MatchLobby : IChallengeBrowserReadModelUpdates
{
    private readonly List<Action<ChallengeBrowserReadModel>> observers = [];
    /// <summary>All that observers depend on, as it was when they were last told.</summary>
    private (JoinState, string?, bool, int, MatchReport?, PlacesMessage?, int?) lastNews;

    public ChallengeBrowserReadModel Read()
    {
        var (standing, isActive) = (Standing, IsActive);
        var savedMatch = isActive ? null : ReconnectInfo.Read();
        var words = standing switch
        {
            JoinState.Asking => "Connecting to match...",
            JoinState.Playing => "Connected.",
            _ => savedMatch is not null ? "Disconnected from match. Reconnect to resume." : Guest.OrNull()?.RefusalReason,
        };
        return new(
            isActive, words, challenges.List(Arena), savedMatch is not null,
            savedMatch is null ? "" : $"{savedMatch.Address}:{savedMatch.Port}", HasRoom, ReadBotLobby())
        {
            // If two players wait, only one of them may go to the other, since they would otherwise miss each other again.
            ShouldJoinRival = LonelyChallenge is > 0 and var ownId && challenges.List(Arena).Any(other => other.Id < ownId),
        };
    }

    /// <summary>Number of the challenge that the player has opened and to which no other player has come yet; 0 if there is none.</summary>
    private static long LonelyChallenge
    {
        get
        {
            // A duel only has places to fill if the player practises with a bot.
            var places = (Host.OrNull()?.Match.Places ?? Guest.OrNull()?.Places)?.Places ?? [];
            if (places.Length == 2 || Array.Exists(places, static place => place is { Index: > 0, IsOpen: false })) return 0;
            if (Host.OrNull()?.Report is { State: MatchWorkerState.OpenChallenge } own) return own.Challenge.Value;
            return Guest.OrNull() is { Role.Opens: true } guest && Game.Scene.First<ArenaMatch>() is { IsRunning: false, HasEnded: false }
                ? guest.Challenge
                : 0;
        }
    }

    public IDisposable Subscribe(Action<ChallengeBrowserReadModel> observer)
    {
        observers.Add(observer);
        return new Subscription(() =>
        {
            observers.Remove(observer);
            // Servers would otherwise keep room for a player who has gone elsewhere.
            if (observers.Count == 0) StopSearching();
        });
    }

    protected override void OnUpdate()
    {
        challenges.RemoveSilent(Clock.RealNow);
        // A player who wasn't let in is free to go elsewhere, and doesn't ask for that match in the next arena.
        if (Guest.OrNull() is { Standing: JoinState.Free } guest)
        {
            MatchRole.Current = null;
            // A server's firewall may let searches through but no players, who would be led there again and again.
            if (guest.HasReachedNobody && guest.Role.Opens && ChallengeDiscovery.Broker.Length == 0)
                EnterOwn(guest.Role.Title, guest.Role.HostName, guest.Role.Format);
        }
        // The list stays up to date while it is shown, and a player who waits alone learns of others who do.
        var shouldSearch = observers.Count > 0 && (!IsActive || LonelyChallenge > 0);
        if (shouldSearch && !discovery.IsSearching) discovery.Search();
        else if (!shouldSearch && IsActive) discovery.Stop();
        var places = Host.OrNull()?.Match.Places ?? Guest.OrNull()?.Places;
        var news = (
            Standing, Guest.OrNull()?.RefusalReason, ReconnectInfo.IsSaved, challenges.Revision, Host.OrNull()?.Report, places,
            Guest.OrNull()?.Place);
        if (news == lastNews) return;
        lastNews = news;
        foreach (var observer in observers.ToArray()) observer(Read());
    }

    private sealed class Subscription(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
