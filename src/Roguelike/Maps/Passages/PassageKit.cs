namespace Roguelike.Maps;

/// <summary>The materials, meshes and templates of gorges, gates and rest stops. Parts without one are left out.</summary>
public sealed class PassageKit
{
    public Material? Wood { get; init; }

    public Material? Stone { get; init; }

    /// <summary>Material of the arena's ground, which continues through the gorge.</summary>
    public Material? Ground { get; init; }

    /// <summary>Boulders of about a metre.</summary>
    public Template[] Stones { get; init; } = [];

    /// <summary>Split rock for the high sides of a gorge. The low sides get <see cref="Walls"/> of dry stone.</summary>
    public Template[] Ledges { get; init; } = [];

    public Template[] Walls { get; init; } = [];

    /// <summary>Landmarks by which a player remembers a gorge. Each gorge has one of them.</summary>
    public Template[] Marks { get; init; } = [];

    /// <summary>Hewn stones, from which gateways are built.</summary>
    public Mesh[] Blocks { get; init; } = [];

    /// <summary>Grass and flowers at the walls' feet.</summary>
    public Template[] Tufts { get; init; } = [];

    /// <summary>Firs and junipers above the rim.</summary>
    public Template[] Crest { get; init; } = [];

    /// <summary>Texture with stone on its left half and seven boards of weathered oak on its right.</summary>
    public Texture? Planks { get; init; }

    /// <summary>A squared timber, a metre each way, from which signs, fences and tables are built.</summary>
    public Mesh Timber { get; init; } = Primitives.Cube;

    /// <summary>Stands about at rest stops, as does <see cref="Jar"/>.</summary>
    public Template? Crate { get; init; }

    public Template? Jar { get; init; }

    /// <summary>The straw man of a sword-post.</summary>
    public Template? Dummy { get; init; }

    public Template? Hearth { get; init; }
}
