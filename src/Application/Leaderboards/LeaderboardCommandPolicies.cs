using Application.Policies;

namespace Application.Leaderboards;

/// <summary>Who may ask what of the leaderboards.</summary>
public static class LeaderboardCommandPolicies
{
    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable(invalid: "", forbidden: "")
            .Player<SubmitLeaderboardResultCommand>(command => command.Result is not null)
            .Player<RefreshLeaderboardCommand>(command => Enum.IsDefined(command.Mode))
            .Player<SetLeaderboardNameCommand>(command => !string.IsNullOrWhiteSpace(command.PlayerName))
            .Build();
}
