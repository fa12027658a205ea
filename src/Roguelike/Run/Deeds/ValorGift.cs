namespace Roguelike.Run;

/// <summary>A lasting perk that valor buys.</summary>
public sealed record ValorGift(string Id, string Name, string Effect, int Cost, string? RequiresGift = null, string? RequiresDeed = null);
