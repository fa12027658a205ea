namespace Roguelike.Maps;

/// <summary>
/// What the party finds at a place of the route map. A new kind goes to the end, since machines send each other these numbers. Its sign
/// has the same name in <see cref="Content.InterfaceArt.Pieces.RouteSigns"/>; <see cref="RouteMap.Generate"/> decides where it lies.
/// </summary>
public enum RouteNode : byte
{
    Battle = 0,
    UlmarCamp = 1,
    Watchtower = 2,
    Village = 3,
    Boss = 4,
}
