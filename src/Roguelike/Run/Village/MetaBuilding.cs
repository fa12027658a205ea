namespace Roguelike.Run;

/// <summary>The houses of the home village that can grow.</summary>
public enum MetaBuilding
{
    Tower, Smithy, Hearth,
}
