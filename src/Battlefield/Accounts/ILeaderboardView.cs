namespace Battlefield.Accounts;

public interface ILeaderboardView
{
    /// <param name="busy">A request is under way, and nothing else can be asked.</param>
    void Render(LeaderboardPresentationModel model, bool busy);
}
