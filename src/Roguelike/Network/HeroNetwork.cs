namespace Roguelike.Network;

/// <summary>A hero's link to the machine that plays it.</summary>
public sealed partial class HeroNetwork : Component
{
    /// <summary>The host's count of his blows in a row.</summary>
    public int ComboCount { get; set; }
}
