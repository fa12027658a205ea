namespace Roguelike.Maps;

/// <summary>What the party finds at a place of the route map.</summary>
public enum RouteNode : byte
{
    Battle = 0,
    UlmarCamp = 1,
    Watchtower = 2,
    Village = 3,
    Boss = 4,
}
