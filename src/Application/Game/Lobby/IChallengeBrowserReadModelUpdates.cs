namespace Application.Game.Lobby;

/// <summary>Tells of every change in the list of challenges, until the subscription is disposed.</summary>
public interface IChallengeBrowserReadModelUpdates
{
    IDisposable Subscribe(Action<ChallengeBrowserReadModel> observer);
}
