namespace Roguelike.World;

public static partial class FoliageMotion
{
    /// <summary>Birds sit only in trees this near to an arena's middle.</summary>
    private const float PerchReach = 45;

    private static readonly Colour PlainLeaf = new(.35f, .5f, .2f);
    private static readonly Dictionary<Mesh, Colour> LeafColours = [];

    public static Tree MakeTree(Renderer renderer, Mesh? mesh)
    {
        var trunk = renderer.Owner.GetInParents<CapsuleCollider>(includeInactive: true);
        var scale = trunk != null ? trunk.Transform.Scale : default;
        Tree tree = new()
        {
            Renderer = renderer, Leaf = LeafColour(mesh), TrunkRadius = trunk != null ? trunk.Radius * MathF.Max(scale.X, scale.Z) : .35f,
        };
        tree.Measure(default);
        return tree;
    }

    /// <summary>The upper part of a tree, narrower than the whole.</summary>
    public static Bounds Crown(Bounds whole)
    {
        var (centre, size) = (whole.Centre, whole.Size);
        return Bounds.Around(centre with { Y = whole.Low.Y + .7f * size.Y }, size * new Vector3(.6f, .4f, .6f));
    }

    /// <summary>What colour the upper half of a plant is on the whole.</summary>
    public static Colour LeafColour(Mesh? mesh)
    {
        if (mesh is not { Readable: true }) return PlainLeaf;
        if (LeafColours.TryGetValue(mesh, out var known)) return known;
        var (sum, count, middle) = (Vector4.Zero, 0, mesh.Bounds.Centre.Y);
        for (var i = Math.Min(mesh.Positions.Length, mesh.Colours.Length) - 1; i >= 0; i--)
        {
            if (mesh.Positions[i].Y <= middle) continue;
            sum += mesh.Colours[i];
            count++;
        }
        var mean = sum / Math.Max(1, count);
        return LeafColours[mesh] = count == 0 ? PlainLeaf : new(mean.X, mean.Y, mean.Z);
    }

    public sealed class Tree
    {
        public required Renderer Renderer { get; init; }

        /// <summary>Where the trunk leaves the ground.</summary>
        public Vector3 Trunk { get; set; }

        public float TrunkRadius { get; init; } = .35f;

        /// <summary>The leafy part.</summary>
        public Bounds Crown { get; set; }

        public Colour Leaf { get; init; }

        /// <summary>When its shaking ends, in seconds of the scene; 0 while it is still.</summary>
        public double ShakeUntil { get; set; }

        public double LastStruck { get; set; } = -99;

        public double BirdsArmedAt { get; set; }

        /// <summary>Birds sit in it.</summary>
        public bool Perch { get; set; }

        /// <summary>False while an arena does without it.</summary>
        public bool Stands => Renderer != null && Renderer.IsActiveAndEnabled;

        internal void Measure(Vector3 arenaCentre)
        {
            (Trunk, Crown) = (Renderer.Transform.Position, FoliageMotion.Crown(Renderer.Bounds));
            Perch = Ground.Distance(Crown.Centre, arenaCentre) < PerchReach;
        }
    }
}
