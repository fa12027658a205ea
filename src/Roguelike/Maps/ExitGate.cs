namespace Roguelike.Maps;

/// <summary>A gate that opens onto the next place of the road.</summary>
public sealed partial class ExitGate : ArenaPassage
{
    public RouteNode Node { get; set; }

    public RouteAddress Target { get; set; }
}
