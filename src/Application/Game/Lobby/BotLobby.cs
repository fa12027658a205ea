using Application.Commands;

namespace Application.Game.Lobby;

/// <summary>A session in which bots may take places.</summary>
public interface IBotLobbyPort
{
    CommandResult ReserveBotSlot(int slotIndex);

    CommandResult ReleaseBotSlot(int slotIndex);

    CommandResult StartBotMatch();
}

public sealed class BotLobbyReadModel(
    bool isActive, bool canConfigure, bool canStart, IEnumerable<BotLobbySlotReadModel>? slots)
{
    public static BotLobbyReadModel Inactive { get; } = new(false, false, false, null);

    public bool IsActive { get; } = isActive;

    public bool CanConfigure { get; } = canConfigure;

    public bool CanStart { get; } = canStart;

    public IReadOnlyList<BotLobbySlotReadModel> Slots { get; } = Arguments.Copy(slots);
}

public sealed record BotLobbySlotReadModel(int Index, string SlotId, string OccupantId, bool IsBot, bool IsConnected)
{
    public string SlotId { get; } = SlotId ?? "";

    public string OccupantId { get; } = OccupantId ?? "";

    public bool IsOpen => OccupantId == "";

    /// <summary>Name that the player in this place has chosen; empty if he has chosen none.</summary>
    public string Name { get; init; } = "";

    /// <summary>Whether this is the place of the player who looks at the list.</summary>
    public bool IsOwn { get; init; }
}

public sealed record CreateBotLobbyCommand(string Title, string HostName) : GameCommand, ITransactionalCommand
{
    public string Title { get; } = Title ?? "";

    public string HostName { get; } = HostName ?? "";
}

internal sealed class CreateBotLobbyHandler(INetworkSessionPort network) : ICommandHandler<CreateBotLobbyCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(CreateBotLobbyCommand command, CommandContext context) =>
        network.IssueAfterLeaving(command.Title, command.HostName, GameChallengeFormat.AuthoredSlots);
}

public sealed record ReserveBotSlotCommand(int SlotIndex) : GameCommand, ITransactionalCommand;

internal sealed class ReserveBotSlotHandler(INetworkSessionPort network) : ICommandHandler<ReserveBotSlotCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(ReserveBotSlotCommand command, CommandContext context) =>
        network.UseFeature<IBotLobbyPort>("bot lobbies", bots => bots.ReserveBotSlot(command.SlotIndex));
}

public sealed record ReleaseBotSlotCommand(int SlotIndex) : GameCommand, ITransactionalCommand;

internal sealed class ReleaseBotSlotHandler(INetworkSessionPort network) : ICommandHandler<ReleaseBotSlotCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(ReleaseBotSlotCommand command, CommandContext context) =>
        network.UseFeature<IBotLobbyPort>("bot lobbies", bots => bots.ReleaseBotSlot(command.SlotIndex));
}

public sealed record StartBotMatchCommand : GameCommand, ITransactionalCommand;

internal sealed class StartBotMatchHandler(INetworkSessionPort network) : ICommandHandler<StartBotMatchCommand>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public CommandResult Handle(StartBotMatchCommand command, CommandContext context) =>
        network.UseFeature<IBotLobbyPort>("bot lobbies", bots => bots.StartBotMatch());
}
