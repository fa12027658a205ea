namespace Roguelike.Network;

/// <summary>Offers of the chest for heroes who play on another machine.</summary>
public static partial class CoopBoons;
