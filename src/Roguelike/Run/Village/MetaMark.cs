namespace Roguelike.Run;

/// <summary>Marks whom the village has already equipped.</summary>
[OnlyOne]
public sealed class MetaMark : Component;
