namespace Application.Game.Lobby;

public sealed record ChallengeReadModel(long Id, string Title, string Address)
{
    public string Title { get; } = Title ?? "";

    public string Address { get; } = Address ?? "";
}
