using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Tests whether a small tree stops a hero who runs against it, and falls when he strikes it.</summary>
internal sealed class SmallTreeTake(RunDriver driver)
{
    private const float RunUp = 3;

    private readonly PlayerController hero = driver.Hero;

    public IEnumerator<Wait> Play()
    {
        Find.First<ArenaMapDirector>()!.BuildForWave(1, force: true);
        WorldCamera.ClearEnemies();
        var world = WorldCamera.Load(driver);
        yield return Wait.Frames(5);
        var tree = FoliageMotion.Trees
            .Where(static tree => tree.IsShown && TreeAudit.SourceOf(tree.Renderer).EndsWith("ArenaDetail", StringComparison.Ordinal))
            .MinBy(static tree => (tree.Trunk with { Y = 0 }).LengthSquared());
        if (tree is null)
        {
            driver.LogEvent("small tree take: no field rowan");
            yield break;
        }
        var trunk = tree.Renderer.Owner.GetInParents<CapsuleCollider>();
        var trunkPosition = (trunk != null ? trunk.Bounds.Centre : tree.Trunk) with { Y = 0 };
        var direction = trunkPosition.LengthSquared() > .01f ? trunkPosition.Unit() : Vector3.UnitZ;
        var heroRadius = hero.Get<CharacterBody>()!.Radius;
        var touchDistance = heroRadius + tree.TrunkRadius;
        driver.LogEvent(
            $"small tree take: {tree.Renderer.Name} h={tree.Renderer.Bounds.Size.Y:0.0}m, trunk collider "
            + $"{(trunk != null && trunk.Enabled ? "on" : "MISSING")} r={tree.TrunkRadius:0.00}m at ({trunkPosition.X:0.0},{trunkPosition.Z:0.0}); "
            + $"hero body r={heroRadius:0.00}m walks at it from {RunUp:0.0} m");
        yield return Wait.For(Stand(trunkPosition - RunUp * direction, direction));
        yield return Wait.For(Push(world, trunkPosition, direction, touchDistance));
        yield return Wait.For(Stand(trunkPosition - (touchDistance + .4f) * direction, direction));
        yield return Wait.For(Strike(world, trunk, touchDistance + .4f));
    }

    private IEnumerator<Wait> Stand(Vector3 place, Vector3 facing)
    {
        StageKit.Place(hero, place, facing);
        hero.SetCameraFacing(Ground.Yaw(facing));
        StageKit.SnapCamera();
        yield return Wait.Frames(10);
    }

    private IEnumerator<Wait> Push(WorldCamera world, Vector3 trunk, Vector3 direction, float touchDistance)
    {
        var (closest, sideways) = (float.PositiveInfinity, -1f);
        world.Commands.Move = Vector2.UnitY;
        for (var elapsed = 0f; elapsed < 1.5f; elapsed += Clock.Delta)
        {
            yield return Wait.Frame;
            var offset = (hero.Transform.Position with { Y = 0 }) - trunk;
            closest = MathF.Min(closest, offset.Length());
            if (sideways >= 0 || offset.Length() > touchDistance + .05f) continue;
            sideways = Vector3.Cross(direction, offset).Length();
            yield return Wait.For(world.Shoot("small tree blocked"));
            yield return Wait.For(ShootWhole(world));
        }
        world.Commands.Move = default;
        var walkedDistance = Vector3.Dot((hero.Transform.Position with { Y = 0 }) - trunk + RunUp * direction, direction);
        driver.LogEvent(
            $"small tree take: touched {sideways:0.00} m off the trunk's axis; after 1.5 s pushing, "
            + $"hero {walkedDistance:0.00} m along the 3.0 m line (closest {closest:0.00} m, bodies touch at {touchDistance:0.00}) -> "
            + (closest < touchDistance - .1f ? "WALKED THROUGH" : walkedDistance < RunUp ? "STOPPED at the trunk" : "SLID round the trunk"));
    }

    /// <summary>Photographs the view once more without the fading of things in front of the hero.</summary>
    private static IEnumerator<Wait> ShootWhole(WorldCamera world)
    {
        var life = Find.First<WorldLife>()!;
        life.Enabled = false;
        ShaderGlobals.Set("_RLViewTarget", Vector4.Zero);
        yield return Wait.For(world.Shoot("small tree blocked fade-off"));
        life.Enabled = true;
    }

    private IEnumerator<Wait> Strike(WorldCamera world, CapsuleCollider? trunk, float distance)
    {
        var (strikes, shakes) = (WorldImpacts.TreeStrikes, FoliageMotion.Shakes);
        world.Commands.Pending.LightAttack = true;
        yield return Wait.For(StageKit.Until(() => WorldImpacts.TreeStrikes != strikes, 1.2f));
        yield return Wait.Seconds(.15f);
        yield return Wait.For(world.Shoot("small tree struck"));
        yield return Wait.Seconds(.5f);
        yield return Wait.For(world.Shoot("small tree felled"));
        driver.LogEvent(
            $"small tree take: trunk {(trunk == null ? "none" : trunk.IsTrigger || !trunk.Enabled ? "felled (no longer solid)" : "still solid")}");
        driver.LogEvent(
            $"small tree take: light strike from {distance:0.00} m -> tree strikes {WorldImpacts.TreeStrikes - strikes}, "
            + $"shakes {FoliageMotion.Shakes - shakes}");
    }
}
