namespace Roguelike.Feel;

/// <summary>Lights a body up for a moment when it is hit.</summary>
[OnlyOne]
public sealed partial class HitFlash : Component
{
    public void Flash() { }

    public void Shimmer(Colour colour, float duration) { }

    public void StopShimmer() { }
}
