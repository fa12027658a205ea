using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>What several commands do with the network session.</summary>
internal static class NetworkSessions
{
    /// <summary>Leaves the session, if there is one, and goes on only when that worked.</summary>
    public static CommandResult AfterLeaving(this INetworkSessionPort network, Func<CommandResult> next)
    {
        var left = network.IsActive ? network.Leave() : CommandResult.Success();
        return left.IsSuccess ? next() : left;
    }

    /// <summary>Opens a challenge, under its host's name where the session can carry one.</summary>
    public static CommandResult IssueAfterLeaving(
        this INetworkSessionPort network, string title, string hostName, GameChallengeFormat format) =>
        network.AfterLeaving(() => network is IChallengeHostIdentityPort named
            ? named.Issue(title, hostName, format)
            : network.Issue(title, format));

    /// <summary>Uses an ability that only some sessions have.</summary>
    public static CommandResult Through<TAbility>(
        this INetworkSessionPort network, string ability, Func<TAbility, CommandResult> use)
        where TAbility : class =>
        network is TAbility able
            ? use(able)
            : CommandResult.Failure(CommandResultCode.Unavailable, $"The network session does not support {ability}.");
}
