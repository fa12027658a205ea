namespace Roguelike.Maps;

/// <summary>All that tells one kind of place on the route map from the others.</summary>
/// <param name="Accent">The colour that stands for the kind, also on the rag under its sign.</param>
/// <param name="Wash">Colour behind its picture on the map.</param>
public sealed record RoutePlace(Colour Accent, Colour Wash)
{
    private static readonly RoutePlace[] All = [.. Enum.GetValues<RouteNode>().Select(static node => node switch
    {
        RouteNode.Battle => new RoutePlace(Accent: new(.62f, .47f, .2f), Wash: new(.94f, .89f, .79f)),
        RouteNode.UlmarCamp or RouteNode.Boss => new(new(.5f, .2f, .14f), new(.93f, .86f, .81f)),
        RouteNode.Watchtower => new(new(.3f, .38f, .46f), new(.87f, .88f, .88f)) { Offers = (RouteOffer.Hearth, RouteOffer.SwordPost) },
        RouteNode.Village => new(new(.34f, .42f, .24f), new(.89f, .9f, .82f)) { Offers = (RouteOffer.Kinsman, RouteOffer.Bread) },
    })];

    /// <summary>What the party can choose from, or null where it has to fight.</summary>
    public (RouteOffer First, RouteOffer Second)? Offers { get; init; }

    public static RoutePlace Of(RouteNode node) => All[(int)node];
}
