namespace Roguelike.Maps;

/// <summary>An offer that a hero takes by walking into it.</summary>
public sealed partial class RouteStop : Component
{
    public static RouteStop? Claimed => null;

    public PlayerController? Claimant => null;

    public RouteOffer Offer { get; set; }

    public static RouteStop? Nearest(Vector3 from, RouteOffer? offer, float within) => null;
}
