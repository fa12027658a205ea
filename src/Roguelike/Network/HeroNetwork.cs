namespace Roguelike.Network;

/// <summary>A hero's link to the machine that plays it.</summary>
public sealed partial class HeroNetwork : Component;
