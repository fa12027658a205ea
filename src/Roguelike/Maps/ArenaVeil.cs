namespace Roguelike.Maps;

/// <summary>The mist that hides a new arena until the party is there.</summary>
public static partial class ArenaVeil
{
    public static bool Lifted => true;
}
