using Application.Game.Lobby;
using Application.Match.Worker;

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
            Standing.Asking or Standing.Lost => $"Disconnected from match. Looking for it: {Guest!.SecondsLeft} s",
            _ => back is not null ? "Disconnected from match. Reconnect to resume." : Guest.OrNull()?.Words,
        };
        return new(
            isActive, words, challenges.List(Arena), back is not null, back is null ? "" : $"{back.Address}:{back.Port}", HasRoom, ReadBotLobby())
        {
            Elsewhere = challenges.FindElsewhere(Arena),
        };
    }

    public IDisposable Subscribe(Action<ChallengeBrowserReadModel> observer)
    {
        observers.Add(observer);
        return new Subscription(() => observers.Remove(observer));
    }

    protected override void OnUpdate()
    {
        challenges.Clear(Clock.RealNow);
        // Whoever wasn't let in is free to go elsewhere, and doesn't ask for that match in the next arena.
        if (Guest.OrNull() is { Standing: Standing.Free }) MatchRole.Current = null;
        // Whoever watches the list needn't ask for it.
        if (observers.Count > 0 && !discovery.IsSearching && !IsActive) discovery.Search();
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
