using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Every kind of prop as the player meets it and from close by, with what it costs to draw.</summary>
internal sealed class PropShots(RunDriver driver)
{
    private readonly ArenaMapDirector director = Find.First<ArenaMapDirector>()!;
    private readonly WorldCamera world = WorldCamera.Load(driver);

    public IEnumerator<Wait> Play()
    {
        WorldCamera.ClearEnemies();
        ArenaMapDirector.ForcedMapName = null;
        director.BuildForWave(1, force: true);
        yield return Wait.For(WorldCamera.Settle(10));
        var root = director.ArenaRoot!;
        if (Nearest(static thing => thing.Get<Brazier>() != null) is var brazier && brazier != null)
            yield return Wait.For(Pair("brazier", brazier, brazier.Position, 1.1f, 3.2f, 3.4f));
        if (Nearest(static thing => thing.Name.StartsWith("Banner_", StringComparison.Ordinal)) is var banner && banner != null)
            yield return Wait.For(Pair("banner", banner, banner.Position, 2.6f, 4.5f, 4.2f, banner.Forward));
        if (Nearest(static thing => thing.Name == "CampFire") is var fire && fire != null)
            yield return Wait.For(Pair("campfire", fire, Ground.Flat(fire.Position), .4f, 3.5f, 3.2f));
        if (director.Stump is { } stump)
        {
            var made = stump.Spawn(new(4, 0, 5), Turns.About(Vector3.UnitY, 30));
            made.Transform.LocalScale *= 2;
            yield return Wait.For(Pair("stump", made.Transform, made.Transform.Position, .4f, 3, 2.6f));
            made.DestroyNow();
        }
        yield return Wait.For(world.Pose("props trees play", new(0, 0, 16), Vector3.UnitZ));
        var chest = Hoard.Chest.Spawn(director.HoardWorld, Quaternion.Identity);
        chest.Get<RewardChest>()!.SettleOnGround(default);
        yield return Wait.For(Pair("chest", chest.Transform, chest.Transform.Position, .5f, 4.5f, 3.4f, chest.Transform.Forward));
        chest.DestroyNow();
        foreach (var (offer, place) in new[] { (RouteOffer.SwordPost, new Vector3(-4, 0, 6)), (RouteOffer.Hearth, new Vector3(5, 0, 9)) })
        {
            var stop = RouteStop.Build(root, offer, root.PointToLocal(place), -Vector3.UnitZ, director.PassageKit).Transform;
            yield return Wait.For(Pair(offer == RouteOffer.Hearth ? "hearth" : "dummy", stop, stop.Position, 1, 3.4f, 4, stop.Forward));
        }
        var way = director.OpenPassages([RouteNode.Battle], 1)[0];
        yield return Wait.For(WorldCamera.Settle(20));
        Cost("passage", way.Transform);
        yield return Wait.For(world.Pose("props passage play", way.Mouth + 5 * way.Out, way.Out));
        Cost("arena root", root);
        driver.Report.EndReason = "prop shots captured";
    }

    private static Transform? Nearest(Func<Transform, bool> fits) =>
        Find.All<Transform>().Where(fits).MinBy(static thing => thing.Position.LengthSquared());

    /// <summary>From where the hero stands, and from close by without him.</summary>
    private IEnumerator<Wait> Pair(string label, Transform prop, Vector3 at, float height, float back, float close, Vector3? front = null)
    {
        Cost(label, prop);
        var way = Ground.Flat(front ?? -at);
        way = way.LengthSquared() > .01f ? way.Unit() : -Vector3.UnitZ;
        yield return Wait.For(world.Pose($"props {label} play", Ground.Flat(at) + back * way, -way));
        var focus = at + height * Vector3.UnitY;
        var from = Vector3.Transform(way, Turns.About(Vector3.UnitY, 30));
        // Behind the eye.
        StageKit.Place(driver.Hero, Ground.Flat(at) + (close + 3) * from, -from);
        yield return Wait.For(world.Fixed($"props {label} close", focus + close * (from + .38f * Vector3.UnitY), focus));
    }

    private void Cost(string label, Transform root)
    {
        var things = root.Owner.GetAllInChildren<MeshRenderer>().Where(static thing => thing.Enabled && thing.Mesh is not null).ToList();
        var materials = things.SelectMany(static thing => thing.Materials).Where(static material => material is not null).Distinct().ToList();
        driver.LogEvent(
            $"props cost [{label}]: tris {things.Sum(static thing => thing.Mesh!.Parts.Sum(static part => part.Length / 3))}, "
            + $"renderers {things.Count}, materials {materials.Count} ({string.Join(", ", materials.Select(static material => material!.Name))})");
    }
}
