using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>
/// Challenges between players, and the session that comes of them. An ability that only some sessions have is an interface of its own,
/// implemented by the same object.
/// </summary>
public interface INetworkSessionPort
{
    bool IsActive { get; }

    CommandResult Issue(string title, GameChallengeFormat format);

    /// <summary>Searches for challenges again, also at the given address unless it is empty.</summary>
    CommandResult Refresh(string directAddress);

    CommandResult Join(long challengeId);

    CommandResult JoinDirect(string address);

    CommandResult Leave();

    ChallengeBrowserReadModel Read();
}

/// <summary>A session whose challenge can be taken back.</summary>
public interface INetworkSessionWithdrawPort
{
    CommandResult Withdraw();
}

/// <summary>A session that can be resumed after the connection broke.</summary>
public interface IReconnectNetworkSessionPort
{
    CommandResult Reconnect(string address);
}

/// <summary>Steps that several commands share when they use the network session.</summary>
internal static class NetworkSessions
{
    /// <summary>Leaves the session, if there is one, and goes on only if that worked.</summary>
    public static CommandResult AfterLeaving(this INetworkSessionPort network, Func<CommandResult> next)
    {
        var left = network.IsActive ? network.Leave() : CommandResult.Success();
        return left.IsSuccess ? next() : left;
    }

    /// <summary>Issues a challenge, with its host's name where the session can carry one.</summary>
    public static CommandResult IssueAfterLeaving(
        this INetworkSessionPort network, string title, string hostName, GameChallengeFormat format) =>
        network.AfterLeaving(() => network is IChallengeHostIdentityPort named
            ? named.Issue(title, hostName, format)
            : network.Issue(title, format));

    /// <summary>Uses an interface that only some sessions have. Refuses where this session lacks it.</summary>
    public static CommandResult UseFeature<TFeature>(
        this INetworkSessionPort network, string feature, Func<TFeature, CommandResult> use)
        where TFeature : class =>
        network is TFeature supported
            ? use(supported)
            : CommandResult.Failure(CommandResultCode.Unavailable, $"The network session does not support {feature}.");
}

public enum NetworkJoinIntent
{
    Ordinary = 0,
    Reconnect = 1,
}

public sealed record JoinChallengeCommand(long ChallengeId) : GameCommand, ITransactionalCommand;

internal sealed class JoinChallengeHandler(INetworkSessionPort network) : ICommandHandler<JoinChallengeCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(JoinChallengeCommand command, CommandContext context) =>
        network.AfterLeaving(() => network.Join(command.ChallengeId));
}

/// <summary>Joins the match at an address, whether discovery knows of it or not.</summary>
public sealed record JoinDirectChallengeCommand(string Address, NetworkJoinIntent Intent) : GameCommand, ITransactionalCommand
{
    public string Address { get; } = Address ?? "";
}

internal sealed class JoinDirectChallengeHandler(INetworkSessionPort network) : ICommandHandler<JoinDirectChallengeCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(JoinDirectChallengeCommand command, CommandContext context) =>
        network.AfterLeaving(() => command.Intent == NetworkJoinIntent.Reconnect
            ? network.UseFeature<IReconnectNetworkSessionPort>("reconnect intent", session => session.Reconnect(command.Address))
            : network.JoinDirect(command.Address));
}

/// <summary>Takes back the player's own challenge.</summary>
public sealed record WithdrawNetworkSessionCommand : GameCommand;

internal sealed class WithdrawNetworkSessionHandler(INetworkSessionPort network)
    : ICommandHandler<WithdrawNetworkSessionCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(WithdrawNetworkSessionCommand command, CommandContext context) =>
        network.UseFeature<INetworkSessionWithdrawPort>("withdrawal intent", session => session.Withdraw());
}

/// <summary>Leaves the session, or gives up the one that could be resumed.</summary>
public sealed record LeaveNetworkSessionCommand : GameCommand;

internal sealed class LeaveNetworkSessionHandler(INetworkSessionPort network) : ICommandHandler<LeaveNetworkSessionCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(LeaveNetworkSessionCommand command, CommandContext context) =>
        network.IsActive || network.Read().CanReconnect ? network.Leave() : CommandResult.Success();
}
