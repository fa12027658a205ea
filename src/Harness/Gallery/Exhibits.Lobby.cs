using Battlefield.Lobby;
using Harness.Lobby;

namespace Harness.Gallery;

// Exhibits of the lobby: one with simulated players, and then one for each of its states.
internal static partial class Exhibits
{
    private static Exhibit[] LobbyExhibits =>
    [
        Meeting("lobby", static lobby =>
        {
            StandInSession session = new();
            var game = session.Open();
            lobby.Install(game.Commands, game.Queries, session);
        }),
        .. LobbyStates.All.Select(static state => Meeting(state.Key, lobby => lobby.Show(state.Value))),
    ];

    private static Exhibit Meeting(string name, Action<LobbyPanel> show) => new(
        name, meadow =>
        {
            Village(meadow);
            show(new SceneObject("Lobby").Add<LobbyPanel>());
        },
        default, 34);
}
