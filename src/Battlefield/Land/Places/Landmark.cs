namespace Battlefield.Land.Places;

/// <summary>Kinds of landmarks on open land, which make every valley look different.</summary>
public enum Landmark
{
    /// <summary>A ring of dry-stone wall for sheep.</summary>
    Fold,

    /// <summary>Walls of an abandoned house.</summary>
    Homestead,

    /// <summary>Walls that hold the earth of a slope, one above the other.</summary>
    Terraces,

    /// <summary>Small stone houses of the dead, with stepped roofs.</summary>
    Crypts,

    /// <summary>Stones that were set up in a ring long ago.</summary>
    Circle,

    /// <summary>Fruit trees in rows.</summary>
    Orchard,

    /// <summary>Stumps, and logs in piles between them.</summary>
    Felling,

    /// <summary>Rocks that rise out of deep water, with a few firs on them.</summary>
    Islet,

    /// <summary>Boats that lie on the shore.</summary>
    Boats,

    /// <summary>Sheep on an open meadow.</summary>
    Flock,

    /// <summary>A hay cart that was left on a meadow.</summary>
    Cart,
}
