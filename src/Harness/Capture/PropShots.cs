using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Photographs many props, each as the player meets it and from close by, and logs what they cost to draw.</summary>
internal sealed class PropShots(RunDriver driver)
{
    private readonly ArenaMapDirector director = Find.First<ArenaMapDirector>()!;
    private readonly WorldCamera world = WorldCamera.Load(driver);

    public IEnumerator<Wait> Play()
    {
        WorldCamera.ClearEnemies();
        ArenaMapDirector.ForcedMapName = null;
        director.BuildForWave(1, force: true);
        yield return Wait.Frames(10);
        if (Nearest(static thing => thing.Get<Brazier>() != null) is var brazier && brazier != null)
            yield return Wait.For(ShootWithHero("brazier", brazier, brazier.Position, 1.1f, 3.2f, 3.4f));
        if (Nearest(static thing => thing.Name.StartsWith("Banner_", StringComparison.Ordinal)) is var banner && banner != null)
            yield return Wait.For(ShootWithHero("banner", banner, banner.Position, 2.6f, 4.5f, 4.2f, banner.Forward));
        yield return Wait.For(ShootAlone("campfire", FireTemplates.Hearth, 1, 3.5f, 3.2f));
        if (director.Stump is { } stump) yield return Wait.For(ShootAlone("stump", stump, 2, 3, 2.6f));
        yield return Wait.For(world.Pose("props trees play", new(0, 0, 16), Vector3.UnitZ));
        if (FoliageMotion.Trees.Where(static tree => tree.Renderer != null && tree.Renderer.IsActiveAndEnabled)
                .MinBy(static tree => LookScore(tree.Renderer.Bounds)) is { } handsome)
        {
            var (place, height) = (Ground.Flat(handsome.Renderer.Bounds.Centre), handsome.Renderer.Bounds.Size.Y);
            Cost($"tree {handsome.Renderer.Name}", handsome.Renderer.Transform);
            yield return Wait.For(Close("tree", place, .45f * height, -place.Unit(), .9f * height + 2));
        }
        var chest = HoardTemplates.Chest.Spawn(director.HoardWorld, Quaternion.Identity);
        chest.Get<RewardChest>()!.SettleOnGround(default);
        yield return Wait.For(ShootWithHero("chest", chest.Transform, chest.Transform.Position, .5f, 4.5f, 3.4f, chest.Transform.Forward));
        chest.DestroyNow();
        var gate = director.OpenPassages([RouteNode.Battle], 1)[0];
        yield return Wait.Frames(20);
        foreach (var passage in ArenaPassage.All) Cost($"passage {passage.Name}", passage.Transform);
        var (inside, sideways) = (gate.Mouth + 5 * gate.Out, Vector3.Cross(Vector3.UnitY, gate.Out));
        yield return Wait.For(world.Pose("props passage play", inside, gate.Out));
        yield return Wait.For(Close("passage", inside + 2 * gate.Out + 2.2f * sideways, 1.2f, (.4f * gate.Out - sideways).Unit(), 4.5f));
        // Opening passages may rebuild the arena, so its root is read only now.
        var root = director.ArenaRoot!;
        foreach (var (label, offer, place, height, back, close) in new[]
        {
            ("dummy", RouteOffer.SwordPost, new Vector3(-4, 0, 6), 1.5f, 3.2f, 4.6f), ("hearth", RouteOffer.Hearth, new(5, 0, 9), .6f, 3.6f, 3.4f),
        })
        {
            var stop = RouteStop.Build(root, offer, root.PointToLocal(place), -Vector3.UnitZ, director.PassageKit).Transform;
            yield return Wait.For(ShootWithHero(label, stop, stop.Position, height, back, close, stop.Forward));
        }
        Cost("arena root", root);
        driver.Report.EndReason = "prop shots captured";
    }

    private static Transform? Nearest(Func<Transform, bool> fits) =>
        Find.All<Transform>().Where(fits).MinBy(static thing => thing.Position.LengthSquared());

    /// <summary>Photographs a prop with the hero in front of it, and from close by without him.</summary>
    private IEnumerator<Wait> ShootWithHero(
        string label, Transform prop, Vector3 place, float focusHeight, float heroDistance, float closeDistance, Vector3? facing = null)
    {
        Cost(label, prop);
        var direction = Ground.Flat(facing ?? -place);
        direction = direction.LengthSquared() > .01f ? direction.Unit() : -Vector3.UnitZ;
        driver.LogEvent($"props {label} at ({place.X:0.0},{place.Y:0.0},{place.Z:0.0})");
        yield return Wait.For(world.Before($"props {label} play", place, direction, heroDistance));
        yield return Wait.For(Close(label, place, focusHeight, Vector3.Transform(direction, Rotations.About(Vector3.UnitY, 30)), closeDistance));
    }

    private IEnumerator<Wait> Close(string label, Vector3 place, float focusHeight, Vector3 direction, float distance)
    {
        var focus = place + focusHeight * Vector3.UnitY;
        // The hero waits behind the camera.
        StageKit.Place(driver.Hero, Ground.Flat(place) + (distance + 3) * direction, -direction);
        return world.ShootFrom($"props {label} close", focus + distance * (direction + .38f * Vector3.UnitY), focus, fieldOfView: 38);
    }

    /// <summary>Photographs a prop that is placed for its pictures alone.</summary>
    private IEnumerator<Wait> ShootAlone(string label, Template prop, float size, float heroDistance, float closeDistance)
    {
        var spawned = prop.Spawn(new(4, 0, 5), Rotations.About(Vector3.UnitY, 30));
        spawned.Transform.LocalScale *= size;
        yield return Wait.For(ShootWithHero(label, spawned.Transform, spawned.Transform.Position, .4f, heroDistance, closeDistance));
        spawned.DestroyNow();
    }

    /// <summary>Returns how far a tree is from the one that would look best: six metres tall, at fourteen metres from the middle.</summary>
    private static float LookScore(Bounds tree) => MathF.Abs(tree.Centre.Length() - 14) + .3f * MathF.Abs(tree.Size.Y - 6);

    private void Cost(string label, Transform root)
    {
        var renderers = root.Owner.GetAllInChildren<MeshRenderer>().Where(static thing => thing.Enabled && thing.Mesh is not null).ToList();
        var materials = renderers.SelectMany(static thing => thing.Materials).Where(static material => material is not null).Distinct().ToList();
        driver.LogEvent(
            $"props cost [{label}]: tris {renderers.Sum(static thing => thing.Mesh!.Parts.Sum(static part => part.Length / 3))}, "
            + $"renderers {renderers.Count}, materials {materials.Count} ({string.Join(",", materials.Select(static material => material!.Name))})");
    }
}
