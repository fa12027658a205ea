using System.Numerics;
using Content.Shaping;

namespace Content.Strongholds.Walls;

/// <summary>Meshes that make up a building: its solid parts, cloth in its owner's colour, and openings that shine at night.</summary>
public sealed class BuildingParts
{
    /// <summary>Stone and timber.</summary>
    public Shape Body { get; } = new();

    /// <summary>Flags, hangings and tents.</summary>
    public Shape Cloth { get; } = new();

    /// <summary>Surfaces of flat roofs. They cast no shadow, since the building below does.</summary>
    public Shape Roofs { get; } = new();

    /// <summary>Windows, which are lit at night.</summary>
    public Shape Openings { get; } = new();

    /// <summary>Adds the parts of another building, transformed by a matrix.</summary>
    public BuildingParts With(BuildingParts other, Matrix4x4 placement)
    {
        Body.With(other.Body, placement);
        Cloth.With(other.Cloth, placement);
        Roofs.With(other.Roofs, placement);
        Openings.With(other.Openings, placement);
        foreach (var torch in other.Torches) Torches.Add(Vector3.Transform(torch, placement));
        foreach (var flue in other.Flues) Flues.Add(Vector3.Transform(flue, placement));
        return this;
    }

    /// <summary>Places of the torches that burn at night.</summary>
    public List<Vector3> Torches { get; } = [];

    /// <summary>Places where smoke leaves the building.</summary>
    public List<Vector3> Flues { get; } = [];
}
