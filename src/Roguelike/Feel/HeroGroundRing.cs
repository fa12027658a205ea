namespace Roguelike.Feel;

/// <summary>The ring round the hero's feet that shows the stamina.</summary>
public sealed partial class HeroGroundRing : Component;
