namespace Roguelike.World;

public static partial class WorldImpacts
{
    private static readonly List<FoliageMotion.Tree> TreeScratch = [];
    private static readonly Dice Rng = new(311);

    private static double nextTakeOff;

    /// <summary>Number of times that trees were struck since the scene began.</summary>
    public static int TreeStrikes { get; private set; }

    /// <summary>Shakes a tree, and fells it if it is small. Several blows in a quarter of a second count as one.</summary>
    /// <param name="from">Position of the striker, from which birds flee.</param>
    /// <param name="relay">Whether the other machines have yet to hear of it.</param>
    public static void StrikeTree(FoliageMotion.Tree? tree, Vector3 push, bool heavy, Vector3 from, bool relay)
    {
        var now = Clock.SceneNow;
        if (tree is null || now - tree.LastStruck < .25f) return;
        tree.LastStruck = now;
        TreeStrikes++;
        push.Y = 0;
        FoliageMotion.Shake(tree, push, heavy ? .05f : .02f);
        DropLeaves(tree, heavy ? 26 : 9, push.Unit() * (heavy ? 1.6f : .8f));
        if (heavy || Rng.Next() < .35f) LaunchBirds(tree, from);
        FelledTree.Fell(tree, push);
        if (!relay || !Simulating) return;
        CoopProps.Raise(CoopProps.TreeStruck, tree.Trunk with { Y = heavy ? 1 : 0 }, Angles.Positive(Ground.Yaw(push)));
    }

    /// <summary>Repeats a blow that the host has reported. Its height says whether it was a heavy one.</summary>
    private static void StrikeNearest(Vector3 at, float yaw) =>
        StrikeTree(FoliageMotion.NearestTree(at, 1), Ground.Toward(yaw), at.Y > .5f, at, relay: false);

    private static void ShakeTrees(Vector3 at, float scale)
    {
        foreach (var tree in StandingTrees())
        {
            if (tree.ShakeUntil > 0 || Ground.Distance(tree.Trunk, at) >= scale * 3 + 2.5f || tree.Renderer == null) continue;
            FoliageMotion.Shake(tree, Ground.Flat(tree.Trunk - at), scale * .012f);
            DropLeaves(tree, (int)MathF.Round(scale * 3), default);
        }
    }

    /// <summary>Lets leaves fall from a tree, unless it is bare.</summary>
    private static void DropLeaves(FoliageMotion.Tree tree, int count, Vector3 push)
    {
        if (tree.HasLeaves) AmbientLife.LeafBurst(tree.Crown, tree.Leaf, count, push);
    }

    /// <summary>Startles the birds in all trees near a place.</summary>
    private static void Disturb(Vector3 from, float radius)
    {
        if (Clock.SceneNow < nextTakeOff) return;
        foreach (var tree in FoliageMotion.Trees)
            if (tree.IsShown && Ground.Distance(tree.Trunk, from) < radius) LaunchBirds(tree, from);
    }

    private static void LaunchBirds(FoliageMotion.Tree tree, Vector3 from)
    {
        var now = Clock.SceneNow;
        if (!tree.Perch || now < tree.BirdsArmedAt || now < nextTakeOff) return;
        // Birds take off every five seconds at most, and every 35 from the same tree.
        (nextTakeOff, tree.BirdsArmedAt) = (now + 5, now + 35);
        AmbientLife.BirdsTakeOff(tree.Crown, from);
    }

    private static List<FoliageMotion.Tree> StandingTrees()
    {
        TreeScratch.Clear();
        foreach (var tree in FoliageMotion.Trees)
            if (tree.IsShown) TreeScratch.Add(tree);
        return TreeScratch;
    }
}
