using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Films how grass, trees, barrels, a fence, embers and birds react to the hero. Each take logs how many of them did.</summary>
internal sealed partial class InteractionTakes(RunDriver driver)
{
    private static readonly Vector3 Ahead = Vector3.UnitX;

    private readonly PlayerController hero = driver.Hero;
    private readonly ArenaMapDirector director = Find.First<ArenaMapDirector>()!;
    private ScriptedCommands commands = null!;
    private StripFilm film = null!;

    public IEnumerator<Wait> Play()
    {
        driver.LogEvent("interact video: foliage, trees, breakables, fence, brazier, birds");
        commands = StageKit.Prepare(driver);
        film = StripFilm.Load(driver, video: true);
        foreach (var breakable in Breakable.Live.ToArray()) breakable.Owner.DestroyNow();
        yield return Wait.Seconds(.5f);
        yield return Wait.For(Breeze());
        yield return Wait.For(Meadow());
        StageKit.ClearArea(new(7, 0, -12), new(4, 0, 4));
        var tree = Plant(new(8, 0, -12));
        var standDistance = tree.TrunkRadius + .75f;
        yield return Wait.For(Film(
            "tree-strikes", $"tree trunk radius {tree.TrunkRadius:0.00} m, hero {standDistance:0.00} m out", new(8 - standDistance, 0, -12), Ahead,
            4.6f, (.3f, Light), (.75f, Light), (1.25f, Light), (2.4f, Heavy)));
        Vector3 yard = new(-6, 0, 6);
        StageKit.ClearArea(yard + new Vector3(1, 0, 1), new(4, 0, 4));
        Breakable.Build(Breakable.Kind.Barrel, yard + new Vector3(1.35f, 0, .35f), 20, null);
        Breakable.Build(Breakable.Kind.Jar, yard + new Vector3(1.25f, 0, -.55f), 0, null);
        Breakable.Build(Breakable.Kind.Crate, yard + new Vector3(-.2f, 0, 1.5f), 10, null);
        Breakable.Build(Breakable.Kind.Jar, yard + new Vector3(.7f, 0, 1.7f), 0, null);
        yield return Wait.For(Film(
            "barrel-crate-smash", "barrel+jar ahead, crate+jar left", yard, Ahead, 4.4f,
            (.4f, Light), (1.5f, () => commands.Move = -Vector2.UnitX), (1.7f, () => commands.Move = default), (2, Heavy)));
        StageKit.ClearArea(new(-4, 0, 16), new(4, 0, 3));
        Breakable.Build(Breakable.Kind.Fence, new(-2.7f, 0, 16), 90, null);
        var dummy = StageKit.SpawnDummy(new(-4.5f, 0, 16), -Ahead);
        yield return Wait.For(Film(
            "knockback-fence", "fence 3.3 m ahead, thrall at 1.5 m", new(-6, 0, 16), Ahead, 3.6f, (.4f, Heavy)));
        dummy.DestroyNow();
        if (Brazier.NearestStanding(default, 40).OrNull() is { } brazier)
        {
            var place = Ground.Flat(brazier.Transform.Position);
            var outward = place.Unit();
            yield return Wait.For(Film(
                "brazier-embers", $"brazier at ({place.X:0.0},{place.Z:0.0}), {AmbientLife.EmberSystems} ember systems in scene",
                place - 3.2f * outward, outward, 5.6f, (3.4f, Heavy)));
        }
        StageKit.ClearArea(new(10, 0, 8), new(6, 0, 5));
        var perch = Plant(new(14, 0, 8));
        yield return Wait.For(Film(
            "birds-takeoff", $"tree 11 m ahead, birds armed {perch.BirdsArmedAt <= Clock.SceneNow}", perch.Renderer.Owner, 12, new(3, 0, 8), Ahead,
            5, null, (.3f, () => commands.Move = new(0, .25f)), (3.8f, () => commands.Move = default)));
        yield return Wait.For(Bog());
        LogParticles();
        film.Finish("interact video", judgesSteps: false);
        driver.Report.EndReason = "interact video captured";

        void Light() => commands.Pending.LightAttack = true;

        void Heavy() => commands.Pending.HeavyAttack = true;
    }

    private FoliageMotion.Tree Plant(Vector3 place)
    {
        var tree = director.Trees[0].Spawn(place, Quaternion.Identity);
        tree.Transform.LocalScale *= .52f;
        var (trunk, scale) = (tree.Add<CapsuleCollider>(), tree.Transform.Scale);
        (trunk.Radius, trunk.Height, trunk.Centre) = (.55f / scale.X, 6 / scale.Y, new(0, 3 / scale.Y, 0));
        FoliageMotion.Adopt(tree);
        FoliageMotion.Refresh(default);
        return FoliageMotion.NearestTree(place, 2)!;
    }

    private IEnumerator<Wait> Film(
        string name, string setup, Vector3 mark, Vector3 facing, float seconds, params (float, Action)[] moments) =>
        Film(name, setup, hero.Owner, 2.4f, mark, facing, seconds, null, moments);

    /// <param name="setup">What the hero meets, for the log.</param>
    /// <param name="subject">Object that the pictures show.</param>
    /// <param name="height">Metres that they show from bottom to top.</param>
    /// <param name="describe">Tells what else is to be logged in the end.</param>
    private IEnumerator<Wait> Film(
        string name, string setup, SceneObject subject, float height, Vector3 mark, Vector3 facing, float seconds, Func<string>? describe,
        params (float, Action)[] moments)
    {
        StageKit.Place(hero, mark, facing);
        hero.SetCameraFacing(Ground.Yaw(facing));
        StageKit.SnapCamera();
        yield return Wait.Seconds(.3f);
        LogOccluders(name);
        var countsBefore = Counts();
        yield return Wait.For(film.Shoot("world", name, subject, seconds, StageKit.Script(moments), height, 1));
        var changes = Counts().Zip(countsBefore, static (current, earlier) => $"{current.What} {current.Count - earlier.Count}");
        driver.LogEvent($"interact {name} ({setup}): {string.Join(", ", changes)}{(describe is null ? "" : $", {describe()}")}");
        yield return Wait.Seconds(.4f);
    }

    private static (string What, int Count)[] Counts() =>
    [
        ("tree strikes", WorldImpacts.TreeStrikes), ("shakes", FoliageMotion.Shakes), ("rustles", FoliageMotion.Rustles),
        ("leaves", AmbientLife.LeavesEmitted), ("bits", AmbientLife.BitsEmitted), ("birds", AmbientLife.BirdsLaunched), ("broken", Breakable.Broken),
    ];
}
