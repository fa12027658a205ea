namespace Roguelike.World;

/// <summary>A small tree that a blow fells: it tips over, lies, sinks, and stands again in the next arena.</summary>
public sealed class FelledTree : Component
{
    /// <summary>Metres below which a tree is small enough to fall.</summary>
    private const float SmallHeight = 3;

    /// <summary>Seconds of the three parts of a fall, which follow each other.</summary>
    private const float FallSeconds = .6f, LieSeconds = 1.2f, SinkSeconds = 1;

    /// <summary>Degrees by which the tree tips over.</summary>
    private const float FallAngle = 85;

    private static readonly List<FelledTree> All = [];

    private FoliageMotion.Tree tree = null!;
    private CapsuleCollider? trunk;
    private Vector3 localPosition, axis;
    private Quaternion localRotation, standing;
    private float height, age;

    public static bool IsSmall(float height) => height is > 0 and < SmallHeight;

    /// <summary>Places of the trees that have fallen in this arena.</summary>
    public static IEnumerable<Vector3> FelledPlaces => All.Where(static felled => felled != null && !FoliageMotion.Trees.Contains(felled.tree))
        .Select(static felled => felled.tree.Trunk);

    /// <summary>Fells a tree. Returns false if the tree is too tall or falls already.</summary>
    public static bool Fell(FoliageMotion.Tree? tree, Vector3 push)
    {
        var felled = BeginFall(tree, push);
        if (felled == null) return false;
        var at = felled.Transform.Position;
        AmbientLife.ImpactBits(at, .9f);
        FoliageMotion.Rustle(at, 2.2f);
        JuiceKit.PlayWoodBreak(at, .85f);
        Log.Info("[Roguelike] breakable Tree broken");
        return true;
    }

    /// <summary>Sinks a tree that had fallen before this machine joined.</summary>
    public static void RemoveAt(Vector3 trunk)
    {
        var felled = BeginFall(FoliageMotion.NearestTree(trunk, 1), Vector3.UnitZ);
        if (felled != null) felled.age = FallSeconds + LieSeconds + SinkSeconds;
    }

    /// <summary>Stands all felled trees up again.</summary>
    public static void RestoreAll()
    {
        All.RemoveAll(static felled => felled == null);
        foreach (var felled in All)
        {
            felled.Enabled = false;
            felled.Transform.PlaceLocally(felled.localPosition, felled.localRotation);
            if (felled.trunk != null) felled.trunk.IsTrigger = false;
            if (!FoliageMotion.Trees.Contains(felled.tree)) FoliageMotion.Trees.Add(felled.tree);
        }
    }

    protected override void OnUpdate()
    {
        age += Clock.Delta;
        var fallen = Math.Clamp(age / FallSeconds, 0, 1);
        Transform.Rotation = Rotations.About(axis, FallAngle * fallen * fallen) * standing;
        if (age < FallSeconds + LieSeconds) return;
        var sunk = Math.Clamp((age - FallSeconds - LieSeconds) / SinkSeconds, 0, 1);
        Transform.LocalPosition = localPosition;
        Transform.Position -= new Vector3(0, sunk * .6f * height, 0);
        if (sunk >= 1) Enabled = false;
    }

    private static FelledTree? BeginFall(FoliageMotion.Tree? tree, Vector3 push)
    {
        if (tree is null || tree.Renderer == null) return null;
        var height = tree.Renderer.Bounds.Size.Y;
        if (!IsSmall(height)) return null;
        var felled = tree.Renderer.Get<FelledTree>();
        if (felled == null) felled = Remember(tree);
        else if (felled.Enabled) return null;
        felled.BeginFall(push, height);
        return felled;
    }

    private static FelledTree Remember(FoliageMotion.Tree tree)
    {
        var felled = tree.Renderer.Add<FelledTree>();
        felled.tree = tree;
        felled.trunk = tree.Renderer.Owner.GetInParents<CapsuleCollider>(includeInactive: true);
        (felled.localPosition, felled.localRotation) = (felled.Transform.LocalPosition, felled.Transform.LocalRotation);
        All.Add(felled);
        return felled;
    }

    private void BeginFall(Vector3 push, float treeHeight)
    {
        var direction = Ground.Heading(push, Transform.Forward);
        (height, standing, axis, age) = (treeHeight, Transform.Rotation, Vector3.Cross(Vector3.UnitY, direction), 0);
        Enabled = true;
        if (trunk != null) trunk.IsTrigger = true;
        FoliageMotion.Trees.Remove(tree);
    }
}
