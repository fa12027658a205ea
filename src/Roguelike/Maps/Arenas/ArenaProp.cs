namespace Roguelike.Maps;

/// <summary>One thing that an arena map puts on the ground.</summary>
/// <param name="Position">From the arena's middle.</param>
/// <param name="Variant">Which of the trees it is; 0 for anything else.</param>
/// <param name="Turn">Degrees about the vertical.</param>
public readonly record struct ArenaProp(ArenaMap.Cell Kind, Vector3 Position, int Variant, float Turn, float Scale);
