using Application.Game.Lobby;
using Application.Match.Worker;
using Battlefield.Match;
using Domain.Match.Session;

namespace Battlefield.Network;

// What the player is shown, and that he hears of every change.
public sealed partial class MatchLobby : IChallengeBrowserReadModelUpdates
{
    private readonly List<Action<ChallengeBrowserReadModel>> observers = [];
    private (Standing, string?, int?, bool, int, MatchReport?, PlacesMessage?, int?) told;

    public ChallengeBrowserReadModel Read()
    {
        var (standing, isActive) = (Standing, IsActive);
        var back = isActive ? null : WayBack.Read();
        var words = standing switch
        {
            Standing.Asking when Guest.OrNull() is not { SecondsLeft: > 0, Role.IsReturning: true } => "Connecting to match...",
            Standing.Playing => "Connected.",
            Standing.Asking or Standing.Lost => $"Disconnected from match. Reconnecting: {Guest!.SecondsLeft} s",
            _ => back is not null ? "Disconnected from match. Reconnect to resume." : Guest.OrNull()?.Words,
        };
        return new(
            isActive, words, challenges.List(Arena), back is not null, back is null ? "" : $"{back.Address}:{back.Port}", HasRoom, ReadBotLobby())
        {
            Elsewhere = challenges.FindElsewhere(Arena),
            // Only one of two who wait may go to the other, or they would miss each other again.
            MissesRival = LonelyChallenge is > 0 and var own && challenges.List(Arena).Any(other => other.Id < own),
        };
    }

    /// <summary>The number of the challenge that the player has opened and to which nobody has come yet; 0 when there is none.</summary>
    private static long LonelyChallenge
    {
        get
        {
            // In a duel there are places to fill only for whoever practises with a bot.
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
            // Servers would keep room for somebody who has gone elsewhere.
            if (observers.Count == 0) StopSearching();
        });
    }

    protected override void OnUpdate()
    {
        challenges.Clear(Clock.RealNow);
        // Whoever wasn't let in is free to go elsewhere, and doesn't ask for that match in the next arena.
        if (Guest.OrNull() is { Standing: Standing.Free }) MatchRole.Current = null;
        // Whoever watches the list needn't ask for it, and whoever waits alone hears of others who do.
        var looks = observers.Count > 0 && (!IsActive || LonelyChallenge > 0);
        if (looks && !discovery.IsSearching) discovery.Search();
        else if (!looks && IsActive) discovery.Stop();
        var places = Host.OrNull()?.Match.Places ?? Guest.OrNull()?.Places;
        var news = (
            Standing, Guest.OrNull()?.Words, Guest.OrNull()?.SecondsLeft, WayBack.IsKept, challenges.Revision, Host.OrNull()?.Report, places,
            Guest.OrNull()?.Place);
        if (news == told) return;
        told = news;
        foreach (var observer in observers.ToArray()) observer(Read());
    }

    private sealed class Subscription(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
