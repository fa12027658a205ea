using Content.Places;
using Content.Plants;

namespace Roguelike.World;

public static partial class FoliageMotion
{
    /// <summary>Metres from an arena's middle within which birds sit in trees.</summary>
    private const float PerchReach = 45;

    private static readonly Colour PlainLeaf = new(.35f, .5f, .2f);
    private static readonly Dictionary<Mesh, Colour> LeafColours = [];

    public static Tree MakeTree(Renderer renderer, Mesh? mesh)
    {
        var trunk = renderer.Owner.GetInParents<CapsuleCollider>(includeInactive: true);
        var scale = trunk != null ? trunk.Transform.Scale : default;
        Tree tree = new()
        {
            Renderer = renderer, Leaf = LeafColour(mesh), IsConifer = mesh is not null && Flora.IsConifer(mesh.Name),
            TrunkRadius = trunk != null ? trunk.Radius * MathF.Max(scale.X, scale.Z) : .35f,
        };
        tree.Measure(default);
        return tree;
    }

    /// <summary>Returns the bounds of a tree's crown: the upper part, narrower than the whole.</summary>
    public static Bounds Crown(Bounds whole)
    {
        var (centre, size) = (whole.Centre, whole.Size);
        return Bounds.Around(centre with { Y = whole.Low.Y + .7f * size.Y }, size * new Vector3(.6f, .4f, .6f));
    }

    /// <summary>Returns the average colour of the upper half of a plant.</summary>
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
        Colour leaf = count == 0 ? PlainLeaf : new(mean.X, mean.Y, mean.Z);
        LeafColours[mesh] = leaf;
        return leaf;
    }

    public sealed class Tree
    {
        public required Renderer Renderer { get; init; }

        /// <summary>Where the trunk leaves the ground.</summary>
        public Vector3 Trunk { get; set; }

        public float TrunkRadius { get; init; } = .35f;

        /// <summary>Bounds of the leafy part.</summary>
        public Bounds Crown { get; set; }

        public Colour Leaf { get; init; }

        public bool IsConifer { get; init; }

        /// <summary>Whether the tree has leaves or needles in the present season.</summary>
        public bool HasLeaves => Weather.Now.Season is var season && season.Burnt < 1 && (season.Leaves > 0 || IsConifer);

        /// <summary>Seconds of the scene at which the tree stops shaking; 0 while it is still.</summary>
        public double ShakeUntil { get; set; }

        /// <summary>Seconds of the scene at which the tree was last struck.</summary>
        public double LastStruck { get; set; } = -99;

        /// <summary>Seconds of the scene from which birds can fly out of the tree again.</summary>
        public double BirdsArmedAt { get; set; }

        /// <summary>Whether birds sit in the tree.</summary>
        public bool Perch { get; set; }

        /// <summary>Whether the tree is shown. Some arenas do without it.</summary>
        public bool IsShown => Renderer != null && Renderer.IsActiveAndEnabled;

        internal void Measure(Vector3 arenaCentre)
        {
            (Trunk, Crown) = (Renderer.Transform.Position, FoliageMotion.Crown(Renderer.Bounds));
            Perch = Ground.Distance(Crown.Centre, arenaCentre) < PerchReach;
        }
    }
}
