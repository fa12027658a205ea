namespace Roguelike.Maps;

/// <summary>What gorges, gates and rest stops are built of. Whatever is missing is left out.</summary>
public sealed class PassageKit
{
    public Material? Wood { get; init; }

    public Material? Stone { get; init; }

    /// <summary>The ground of the arena, which runs on through the gorge.</summary>
    public Material? Ground { get; init; }

    /// <summary>Boulders of about a metre.</summary>
    public Template[] Stones { get; init; } = [];

    /// <summary>Split rock for the high sides, and what people walled up on the low ones.</summary>
    public Template[] Ledges { get; init; } = [];

    public Template[] Walls { get; init; } = [];

    /// <summary>What one remembers a gorge by; each has one of them.</summary>
    public Template[] Marks { get; init; } = [];

    /// <summary>Hewn stones, of which gateways are laid.</summary>
    public Mesh[] Blocks { get; init; } = [];

    /// <summary>Grass and flowers at the walls' feet.</summary>
    public Template[] Tufts { get; init; } = [];

    /// <summary>Firs and junipers above the rim.</summary>
    public Template[] Crest { get; init; } = [];

    /// <summary>Weathered oak: stone on the left half and seven boards on the right.</summary>
    public Texture? Planks { get; init; }

    /// <summary>A squared timber, a metre each way, of which signs, fences and tables are joined.</summary>
    public Mesh Timber { get; init; } = Primitives.Cube;

    /// <summary>What stands about at rest stops.</summary>
    public Template? Crate { get; init; }

    public Template? Jar { get; init; }

    /// <summary>The cloth over a road sign that nobody needs yet.</summary>
    public Mesh? Sackcloth { get; init; }

    /// <summary>The straw man of a sword-post.</summary>
    public Template? Dummy { get; init; }

    public Template? Hearth { get; init; }
}
