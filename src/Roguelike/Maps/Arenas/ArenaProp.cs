namespace Roguelike.Maps;

/// <summary>One thing that an arena map puts on the ground.</summary>
/// <param name="Position">Metres from the arena's middle.</param>
/// <param name="Variant">Index of the kind of tree; 0 for anything else.</param>
/// <param name="Turn">Degrees about the vertical.</param>
public readonly record struct ArenaProp(ArenaMap.Cell Kind, Vector3 Position, int Variant, float Turn, float Scale);
