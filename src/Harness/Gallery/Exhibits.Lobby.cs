using Battlefield.Lobby;
using Harness.Lobby;

namespace Harness.Gallery;

// Where players find each other: alive, with people who aren't there, and then each thing that it may show.
internal static partial class Exhibits
{
    private static Exhibit[] OfTheLobby =>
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
