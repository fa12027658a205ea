using System.Numerics;
using Engine.Effects;
using Harness.Roguelike;
using Land = Content.Land.Ground;

namespace Harness.Capture;

// Films how grass moves under feet, wind and slams, and what lives over a pond.
internal sealed partial class InteractionTakes
{
    private const float RunUp = 7, RunLength = 17, Aside = 2.5f;

    private static readonly PropertyId Wind = "_WindStrength", Push = "_PushStrength";

    private readonly Dictionary<Material, (float Wind, float Push)> plants = [];

    /// <summary>Films the hero among plants and under a flock of birds, with wind and without.</summary>
    private IEnumerator<Wait> Breeze()
    {
        Vector3 mark = new(-12, 0, -12);
        StageKit.ClearArea(new(-7, 0, -12), new(10, 0, 3));
        PlantLane(mark + Ahead, mark + 10 * Ahead);
        yield return Wait.For(Film(
            "wind-idle", "standing in the grass lane, one forced overhead flock", mark, Ahead, 6.5f,
            (.2f, () => driver.LogEvent($"flock focus {Flock(24).Format()}")),
            (3.8f, () => driver.LogEvent($"flock probe: {AmbientLife.DescribeBirds()}"))));
        SetPlantMotion(wind: false, push: false);
        film.ShowsSide = false;
        yield return Wait.For(Film(
            "wind-idle-still", "control: plant motion off, overhead flock shadows crossing", mark, Ahead, 3, (.1f, () => Flock(9))));
        film.ShowsSide = true;
        SetPlantMotion(wind: true, push: true);

        static Vector3 Flock(float leadSeconds)
        {
            var view = Camera.Main!.Transform;
            var focus = view.Position + 6 * view.Forward;
            AmbientLife.OverheadFlock(focus, leadSeconds);
            return focus;
        }
    }

    /// <summary>Plants grass along a line, with a flower here and there.</summary>
    private static void PlantLane(Vector3 start, Vector3 end)
    {
        const int count = 34;
        var wildPlants = FoliageMotion.LowPlants.OfType<MeshRenderer>()
            .Where(static plant => plant.Mesh is not null && plant.Bounds.Size is { X: < 2, Z: < 2 }).ToLookup(static plant => IsGrass(plant));
        if (wildPlants.Count == 0) return;
        Dice dice = new(77);
        for (var i = 0; i < count; i++)
        {
            var wantsGrass = i % 4 != 3;
            MeshRenderer[] candidates = [.. wildPlants[wildPlants.Contains(wantsGrass) ? wantsGrass : !wantsGrass]];
            var source = candidates[dice.Below(candidates.Length)];
            var copy = new SceneObject("LanePlant").Add<MeshRenderer>();
            (copy.Mesh, copy.Materials, copy.Shadows) = (source.Mesh, source.Materials, source.Shadows);
            copy.Transform.Place(
                Vector3.Lerp(start, end, dice.Next()) + 2.6f * (dice.Next() - .5f) * Vector3.UnitZ,
                Rotations.About(Vector3.UnitY, 360 * dice.Next()));
            copy.Transform.LocalScale = source.Transform.Scale * (IsGrass(source) ? 1.2f : 1);
            FoliageMotion.LowPlants.Add(copy);
        }

        static bool IsGrass(MeshRenderer plant) => plant.Mesh!.Name.Contains("Grass", StringComparison.Ordinal);
    }

    private void LogParticles()
    {
        var life = Find.First<WorldLife>()!.Transform;
        var systems = Find.All<ParticleSystem>().Where(system => system.Name == "Embers" || system.Transform.IsUnder(life)).ToList();
        driver.LogEvent(
            $"world life budget: {systems.Count} particle systems, {systems.Sum(static system => system.Count)} particles alive (cap "
            + $"{systems.Sum(static system => system.Capacity)}), {FoliageMotion.Trees.Count} trees, {FoliageMotion.LowPlants.Count} low plants");
    }

    private IEnumerator<Wait> Meadow()
    {
        var (start, direction, coverage) = ThickestRun();
        var middle = start + RunUp * direction;
        StageKit.ClearArea(middle, new(MathF.Abs(direction.X) * RunUp + Aside, 0, MathF.Abs(direction.Z) * RunUp + Aside));
        var where = $"run from ({start.X:0.0},{start.Z:0.0}) heading {Angles.Positive(Ground.Yaw(direction)):0}, mean blade coverage {coverage:0.00}";
        yield return Wait.For(Film("grass-run", where, start, direction, 4, (.2f, Run), (2.1f, Stop)));
        SetPlantMotion(wind: false, push: false);
        yield return Wait.For(Film("grass-run-still", $"control: motion off; {where}", start, direction, 4, (.2f, Run), (2.1f, Stop)));
        SetPlantMotion(wind: false, push: true);
        yield return Wait.For(Film(
            "meadow-part", $"wind off; push on until 1 s, then off; {where}", middle, direction, 2,
            (1, () => SetPlantMotion(wind: false, push: false))));
        SetPlantMotion(wind: false, push: true);
        film.ShowsSide = false;
        yield return Wait.For(Film(
            "meadow-slam", $"wind off; slam dust 4 m ahead at scale 1.2; {where}", middle, direction, 2.4f,
            (.5f, () => JuiceKit.SlamDust(middle + 4 * direction, 1.2f))));
        film.ShowsSide = true;
        SetPlantMotion(wind: true, push: true);

        void Run() => commands.Move = Vector2.UnitY;

        void Stop() => commands.Move = default;
    }

    private IEnumerator<Wait> Bog()
    {
        ArenaMapDirector.ForcedMapName = "arena_pillars";
        director.BuildForWave(3);
        yield return Wait.Seconds(1);
        var pond = Find.All<MeshRenderer>().Where(static renderer => renderer.Name == "BogPond")
            .MinBy(static renderer => renderer.Transform.Position.Length());
        if (pond == null)
        {
            driver.LogEvent("bog take: no pond showing");
            yield break;
        }
        var (pondPosition, size) = (Ground.Flat(pond.Transform.Position), pond.Transform.Scale);
        var outward = pondPosition.LengthSquared() > .01f ? pondPosition.Unit() : Vector3.UnitZ;
        var mark = pondPosition - (MathF.Max(size.X, size.Z) / 2 + 3) * outward;
        StageKit.ClearArea((pondPosition + mark) / 2, new(Aside, 0, Aside));
        yield return Wait.For(Film(
            "bog-life", $"pond at ({pondPosition.X:0.0},{pondPosition.Z:0.0}), {AmbientLife.BogSystems} bog-life systems", hero.Owner, 2.4f,
            mark, outward, 5, DescribeLife));

        static string DescribeLife() => string.Concat(new[] { "Midges", "Dragonflies", "BogMist" }.Select(static name =>
        {
            var systems = Find.All<ParticleSystem>().Where(system => system.Name == name).ToArray();
            return $"{name} {systems.Sum(static system => system.Count)} alive in {systems.Length} active systems; ";
        }));
    }

    /// <summary>Finds the run that leads through the most grass. Grown is the share of its way that is overgrown.</summary>
    private static (Vector3 Start, Vector3 Way, float Grown) ThickestRun()
    {
        var runs =
            from turn in Enumerable.Range(0, 8)
            from radius in new[] { 9, 13, 17 }
            let outward = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, 22.5f + 45 * turn))
            let direction = Vector3.Cross(Vector3.UnitY, outward)
            let start = radius * outward - RunUp * direction
            select (start, direction, Enumerable.Range(0, 35).Average(step => GrownAt(start + step * RunLength / 34 * direction)));
        return runs.MaxBy(static run => run.Item3);

        static float GrownAt(Vector3 place) => Land.GrassDensity(place.X, place.Z);
    }

    /// <summary>Sets whether wind and feet move the plants.</summary>
    private void SetPlantMotion(bool wind, bool push)
    {
        foreach (var material in Find.All<MeshRenderer>().SelectMany(static renderer => renderer.Materials))
            if (material is not null && material.Has(Push)) plants.TryAdd(material, (material.Float(Wind), material.Float(Push)));
        foreach (var (plant, usualStrength) in plants)
        {
            plant.Set(Wind, wind ? usualStrength.Wind : 0);
            plant.Set(Push, push ? usualStrength.Push : 0);
        }
    }
}
