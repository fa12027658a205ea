namespace Roguelike.Maps;

/// <summary>What a place without a fight offers the party.</summary>
public enum RouteOffer : byte
{
    Hearth, SwordPost, Kinsman, Bread,
}
