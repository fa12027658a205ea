namespace Application.Game.Lobby;

public sealed record BotLobbySlotReadModel(int Index, string SlotId, string OccupantId, bool IsBot, bool IsConnected)
{
    public string SlotId { get; } = SlotId ?? "";

    public string OccupantId { get; } = OccupantId ?? "";

    public bool IsOpen => OccupantId == "";
}
