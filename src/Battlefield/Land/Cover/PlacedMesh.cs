namespace Battlefield.Land.Cover;

/// <summary>Something that grows or lies on the land: its mesh, place and colour.</summary>
/// <param name="FarMesh">Simpler mesh for a view of half the map; null for things that are too small to be missed there.</param>
public readonly record struct PlacedMesh(Mesh Mesh, Mesh? FarMesh, Matrix4x4 Place, Vector3 Tint)
{
    /// <summary>Simplest mesh of a plant, for views in which it is a few pixels wide.</summary>
    public Mesh? FartherMesh { get; init; }

    public Vector2 At => new(Place.M41, Place.M43);
}
