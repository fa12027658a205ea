namespace Roguelike.Boons;

/// <summary>Sets the hero's arrows alight.</summary>
public sealed partial class FireArrowsSkill : Component;
