namespace Roguelike.Foes;

/// <summary>The fire serpent.</summary>
public sealed partial class SarmakBoss : Component;
