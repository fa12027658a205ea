namespace Roguelike.Run;

/// <summary>Marks a fighter whom the village has already equipped.</summary>
[OnlyOne]
public sealed class MetaMark : Component;
