namespace Roguelike.World;

/// <summary>
/// Lets all things under its object fade together when one of them hides the hero, such as the boards of a sign. Otherwise some of them
/// would hang in the air.
/// </summary>
public sealed class OcclusionGroup : Component
{
    /// <summary>Whether it also fades if it hides only the fight around the hero.</summary>
    public bool ShowsFight { get; set; } = true;
}
