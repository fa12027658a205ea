namespace Battlefield.Land.Cover;

/// <summary>Something that grows or lies on the land: what, where, and in which colour.</summary>
/// <param name="Far">What stands for it in a picture of half the map; nothing does for what is too small to be missed.</param>
public readonly record struct Rooted(Mesh Mesh, Mesh? Far, Matrix4x4 Place, Vector3 Tint)
{
    /// <summary>What stands for a plant in a coarse picture of it.</summary>
    public Mesh? Farther { get; init; }

    public Vector2 At => new(Place.M41, Place.M43);
}
