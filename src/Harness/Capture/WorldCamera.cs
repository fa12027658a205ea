using System.Numerics;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Photographs places, from where a player would stand or from anywhere, and logs what most pictures cost to draw.</summary>
internal sealed class WorldCamera(RunDriver driver)
{
    private const int PoseFrames = 30;

    /// <summary>Metres by which the hero stands aside, so that he doesn't hide what is photographed.</summary>
    private const float Aside = 1.4f;

    /// <summary>Beginning of the names of pictures whose cost is logged.</summary>
    private const string Measured = "env ";

    private readonly ThirdPersonCamera follow = Find.First<ThirdPersonCamera>()!;

    public ScriptedCommands Commands { get; } = new();

    /// <summary>Ends the waves, and lets only scripts move the hero.</summary>
    public static WorldCamera Load(RunDriver driver)
    {
        WorldCamera camera = new(driver);
        StageKit.Empty(driver);
        driver.Pictures.DrawsAll = false;
        driver.Hero.CommandSource = camera.Commands;
        return camera;
    }

    public static void ClearEnemies()
    {
        foreach (var foe in Find.All<Foe>()) foe.Owner.Destroy();
    }

    /// <summary>Photographs what the camera sees now, and logs what it cost to draw.</summary>
    public IEnumerator<Wait> Shoot(string label) => Take(Measured + label);

    /// <summary>Places the hero, and photographs him from behind.</summary>
    public IEnumerator<Wait> Pose(string label, Vector3 place, Vector3 facing)
    {
        StageKit.Place(driver.Hero, place, facing);
        driver.Hero.SetCameraFacing(Ground.Yaw(facing));
        follow.SnapBehindTarget();
        yield return Wait.Frames(PoseFrames);
        yield return Wait.For(Shoot(label));
    }

    /// <summary>Photographs a thing with the hero in front of it, a step aside.</summary>
    /// <param name="toHero">Direction from the thing to the hero.</param>
    public IEnumerator<Wait> Before(string label, Vector3 thing, Vector3 toHero, float distance) =>
        Pose(label, Ground.Flat(thing) + distance * toHero + Aside * Vector3.Cross(toHero, Vector3.UnitY), -toHero);

    /// <summary>Photographs a view that no player has, without the interface over it.</summary>
    public IEnumerator<Wait> ShootFrom(string label, Vector3 position, Vector3 target, Vector3? up = null, float? fieldOfView = null)
    {
        using CameraOverride borrowed = new(position, target, up, fieldOfView: fieldOfView);
        yield return Wait.Frames(3);
        yield return Wait.For(Take(label));
    }

    /// <summary>Photographs the hero behind an object of a certain kind, the one nearest to ten metres from the middle.</summary>
    public IEnumerator<Wait> ShootHeroBehind(string label, Func<Renderer, bool> fits)
    {
        var occluder = Find.All<Renderer>().Where(thing => thing.Enabled && fits(thing))
            .MinBy(static thing => MathF.Abs((thing.Bounds.Centre with { Y = 0 }).Length() - 10));
        if (occluder == null)
        {
            driver.LogEvent($"env {label}: no occluder");
            yield break;
        }
        var place = occluder.Bounds.Centre with { Y = 0 };
        driver.LogEvent($"env {label}: {occluder.Name} at ({place.X:0.0},{place.Z:0.0}), size {occluder.Bounds.Size.Format()}");
        yield return Wait.For(Pose(label, place + 2.5f * place.Unit(), place));
        driver.Hero.SetCameraFacing(0);
    }

    private IEnumerator<Wait> Take(string name)
    {
        // The first picture after a pause takes longer to draw, so it isn't measured.
        Screen.IsDrawn = true;
        yield return Wait.Frame;
        driver.Pictures.Shoot(name);
        yield return Wait.Frame;
        if (name.StartsWith(Measured, StringComparison.Ordinal)) LogPerf(name[Measured.Length..]);
    }

    /// <summary>Logs what the last frame cost to draw.</summary>
    public void LogPerf(string name)
    {
        var (submeshes, triangles, casters, coverChunks, meadowTriangles, plantTriangles) = (0, 0, 0, 0, 0, 0);
        foreach (var renderer in Find.All<MeshRenderer>())
        {
            if (!renderer.WasSeen || renderer.Mesh is not { } mesh) continue;
            var meshTriangles = mesh.Parts.Sum(part => part.Length / mesh.IndicesEach);
            submeshes += mesh.Parts.Length;
            triangles += meshTriangles;
            if (renderer.Shadows != ShadowMode.Off) casters++;
            if (mesh.Name is "MeadowChunk") meadowTriangles += meshTriangles;
            else if (mesh.Name is "PlantChunk") plantTriangles += meshTriangles;
            else continue;
            coverChunks++;
        }
        var statistics = RenderStatistics.LastFrame;
        driver.LogEvent(
            $"env perf [{name}]: visible submeshes {submeshes}, tris {triangles}, shadow casters {casters}; "
            + $"ground cover {coverChunks} chunks, tris meadow {meadowTriangles} plants {plantTriangles}; "
            + $"last frame SetPass {statistics.ShaderChanges}, draws {statistics.Draws}");
    }
}
