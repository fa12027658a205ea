namespace Application.Game.Lobby;

public sealed class BotLobbyReadModel(
    bool isActive, bool canConfigure, bool canStart, IEnumerable<BotLobbySlotReadModel>? slots)
{
    public static BotLobbyReadModel Inactive { get; } = new(false, false, false, null);

    public bool IsActive { get; } = isActive;

    public bool CanConfigure { get; } = canConfigure;

    public bool CanStart { get; } = canStart;

    public IReadOnlyList<BotLobbySlotReadModel> Slots { get; } = Arguments.Copy(slots);
}
