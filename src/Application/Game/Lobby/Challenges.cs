using Application.Commands;
using Application.Queries;

namespace Application.Game.Lobby;

public enum GameChallengeFormat
{
    OneVsOne = 1,

    /// <summary>The arena decides how many play and who is allied with whom. Bots may take places.</summary>
    AuthoredSlots = 2,
}

public sealed record ChallengeReadModel(long Id, string Title, string Address)
{
    public string Title { get; } = Title ?? "";

    public string Address { get; } = Address ?? "";

    /// <summary>Name that the host has chosen; empty if he has chosen none.</summary>
    public string HostName { get; init; } = "";
}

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

    /// <summary>
    /// Whether this player waits alone for an opponent while another player with an older challenge does so too. It is then up to this
    /// one to join the other.
    /// </summary>
    public bool ShouldJoinRival { get; init; }
}

/// <summary>Calls its observers whenever the list of challenges changes, until their subscription is disposed.</summary>
public interface IChallengeBrowserReadModelUpdates
{
    IDisposable Subscribe(Action<ChallengeBrowserReadModel> observer);
}

/// <summary>A session that can look for a host with room for a new challenge.</summary>
public interface IChallengeHostCapacityPort
{
    CommandResult RequestHostCapacity(string directAddress);
}

/// <summary>A session whose challenges carry their host's name.</summary>
public interface IChallengeHostIdentityPort
{
    CommandResult Issue(string title, string hostName, GameChallengeFormat format);
}

public sealed record GetChallengeBrowserQuery : IQuery<ChallengeBrowserReadModel>;

internal sealed class GetChallengeBrowserHandler(INetworkSessionPort network)
    : IQueryHandler<GetChallengeBrowserQuery, ChallengeBrowserReadModel>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public ChallengeBrowserReadModel Handle(GetChallengeBrowserQuery query) => network.Read();
}

public sealed record IssueChallengeCommand(string Title, string HostName, GameChallengeFormat Format)
    : GameCommand, ITransactionalCommand
{
    public IssueChallengeCommand(string title, GameChallengeFormat format)
        : this(title, "Challenger", format)
    {
    }

    public string Title { get; } = Title ?? "";

    public string HostName { get; } = HostName ?? "";
}

internal sealed class IssueChallengeHandler(INetworkSessionPort network) : ICommandHandler<IssueChallengeCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(IssueChallengeCommand command, CommandContext context) =>
        network.IssueAfterLeaving(command.Title, command.HostName, command.Format);
}

/// <summary>Searches for challenges again, also at the given address unless it is empty.</summary>
public sealed record RefreshChallengesCommand(string DirectAddress) : GameCommand
{
    public string DirectAddress { get; } = DirectAddress ?? "";
}

internal sealed class RefreshChallengesHandler(INetworkSessionPort network) : ICommandHandler<RefreshChallengesCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(RefreshChallengesCommand command, CommandContext context) =>
        network.Refresh(command.DirectAddress);
}

/// <summary>Looks for a host with room for a new challenge.</summary>
public sealed record RequestChallengeCapacityCommand(string DirectAddress) : GameCommand
{
    public string DirectAddress { get; } = DirectAddress ?? "";
}

internal sealed class RequestChallengeCapacityHandler(INetworkSessionPort network)
    : ICommandHandler<RequestChallengeCapacityCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(RequestChallengeCapacityCommand command, CommandContext context) =>
        network.UseFeature<IChallengeHostCapacityPort>(
            "host capacity intent", hosts => hosts.RequestHostCapacity(command.DirectAddress));
}
