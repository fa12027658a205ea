namespace Roguelike.World;

/// <summary>Trees and grass that sway, bend round whoever walks there and shake when struck.</summary>
public static partial class FoliageMotion
{
    /// <summary>Every standing tree that sways.</summary>
    public static List<Tree> Trees { get; } = [];

    public static Vector2 Wind { get; private set; }

    /// <summary>Bends the grass around a place once.</summary>
    public static void Rustle(Vector3 at, float radius) { }

    public static void Shake(Tree tree, Vector3 push, float amplitude) { }

    public static Tree? NearestTree(Vector3 at, float range) => null;

    public sealed class Tree
    {
        public required Renderer Renderer { get; init; }

        /// <summary>Where the trunk leaves the ground.</summary>
        public Vector3 Trunk { get; set; }

        public float TrunkRadius { get; init; } = .35f;

        /// <summary>The leafy part.</summary>
        public Bounds Crown { get; set; }

        public Colour Leaf { get; init; }

        public float ShakeUntil { get; set; }

        public float LastStruck { get; set; } = -99;

        public float BirdsArmedAt { get; set; }

        /// <summary>Birds sit in it.</summary>
        public bool Perch { get; set; }
    }
}
