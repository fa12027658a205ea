namespace Roguelike.Feel;

/// <summary>Lets the skirt of a long coat swing.</summary>
[OnlyOne]
public sealed partial class CoatSkirt : Component;
