using Application.Commands;
using Application.Policies;
using Domain.Match.Rankings;

namespace Application.Leaderboards;

/// <summary>Which leaderboard commands players may give, and with which values.</summary>
public static class LeaderboardCommandPolicies
{
    public static CommandPolicyRegistry Create() =>
        new CommandPolicyTable(invalid: "", forbidden: "")
            .Player<SubmitLeaderboardResultCommand>(command => command.Result is not null)
            .Player<RefreshLeaderboardCommand>(command => Enum.IsDefined(command.Mode))
            .Player<SetLeaderboardNameCommand>(command => !string.IsNullOrWhiteSpace(command.PlayerName))
            .Build();
}

public sealed record SubmitLeaderboardResultCommand(AuthoritativeMatchResult Result) : GameCommand;

internal sealed class SubmitLeaderboardResultHandler(LeaderboardService service)
    : IAsyncCommandHandler<SubmitLeaderboardResultCommand>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public ValueTask<CommandResult> HandleAsync(
        SubmitLeaderboardResultCommand command, CommandContext context, CancellationToken cancellationToken) =>
        service.SubmitAsync(command.Result, context.ActorId ?? default, cancellationToken);
}

public sealed record RefreshLeaderboardCommand(LeaderboardMode Mode) : GameCommand;

internal sealed class RefreshLeaderboardHandler(LeaderboardService service) : IAsyncCommandHandler<RefreshLeaderboardCommand>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public ValueTask<CommandResult> HandleAsync(
        RefreshLeaderboardCommand command, CommandContext context, CancellationToken cancellationToken) =>
        service.RefreshAsync(command.Mode, cancellationToken);
}

public sealed record SetLeaderboardNameCommand(string PlayerName) : GameCommand
{
    public string PlayerName { get; } = PlayerName ?? "";
}

internal sealed class SetLeaderboardNameHandler(LeaderboardService service) : IAsyncCommandHandler<SetLeaderboardNameCommand>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public ValueTask<CommandResult> HandleAsync(
        SetLeaderboardNameCommand command, CommandContext context, CancellationToken cancellationToken) =>
        service.SetNameAsync(command.PlayerName, cancellationToken);
}
