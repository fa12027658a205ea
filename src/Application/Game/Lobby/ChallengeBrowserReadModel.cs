namespace Application.Game.Lobby;

public sealed class ChallengeBrowserReadModel(
    bool sessionActive,
    string? status,
    IEnumerable<ChallengeReadModel>? challenges,
    bool canReconnect,
    string? reconnectAddress,
    bool workerAvailable,
    BotLobbyReadModel? botLobby)
{
    public bool SessionActive { get; } = sessionActive;

    public string Status { get; } = status ?? "";

    public IReadOnlyList<ChallengeReadModel> Challenges { get; } = Arguments.Copy(challenges);

    public bool CanReconnect { get; } = canReconnect;

    public string ReconnectAddress { get; } = reconnectAddress ?? "";

    public bool WorkerAvailable { get; } = workerAvailable;

    public BotLobbyReadModel BotLobby { get; } = botLobby ?? BotLobbyReadModel.Inactive;
}
