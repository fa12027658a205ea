using System.Numerics;
using Content.Shaping;

namespace Content.Strongholds.Walls;

/// <summary>
/// What a building consists of: what stands still, cloth in its owner's colour, and openings that shine at night.
/// </summary>
public sealed class Edifice
{
    public Shape Body { get; } = new();

    public Shape Cloth { get; } = new();

    /// <summary>What flat roofs are covered with. It throws no shadow: what lies under it does.</summary>
    public Shape Roofs { get; } = new();

    public Shape Openings { get; } = new();

    /// <summary>Takes over another building, moved and turned.</summary>
    public Edifice With(Edifice other, Matrix4x4 place)
    {
        Body.With(other.Body, place);
        Cloth.With(other.Cloth, place);
        Roofs.With(other.Roofs, place);
        Openings.With(other.Openings, place);
        foreach (var torch in other.Torches) Torches.Add(Vector3.Transform(torch, place));
        foreach (var flue in other.Flues) Flues.Add(Vector3.Transform(flue, place));
        return this;
    }

    /// <summary>Where torches are put up at night.</summary>
    public List<Vector3> Torches { get; } = [];

    /// <summary>Where smoke leaves it.</summary>
    public List<Vector3> Flues { get; } = [];
}
