namespace Roguelike.Foes;

/// <summary>The smith of the mountain, who fights with his forge's fire.</summary>
public sealed partial class PkharmatBoss : Component;
