namespace Roguelike.World;

public sealed partial class WorldLife
{
    private const int MostSwarms = 4;

    /// <summary>Adds embers over every fire of the scene.</summary>
    private static void Kindle()
    {
        foreach (var brazier in Find.All<Brazier>(includeInactive: true))
            AmbientLife.AddEmbers(brazier.Transform.Position + new Vector3(0, .6f, 0), brazier.Transform.Parent.OrNull() ?? brazier.Transform, .12f);
    }

    /// <summary>Adds a few swarms of butterflies over tall plants, apart from each other and from the fights in the middle.</summary>
    private static void PlaceButterflies()
    {
        List<Vector3> chosen = [];
        foreach (var plant in FoliageMotion.LowPlants)
        {
            if (chosen.Count == MostSwarms) return;
            var box = plant.Bounds;
            var at = box.Centre;
            if (!plant.IsActiveAndEnabled || Ground.Flat(at).Length() is < 7 or > 22 || box.Size.Y < .5f
                || chosen.Exists(other => Vector3.Distance(other, at) < 8)) continue;
            chosen.Add(at);
            AmbientLife.AddButterflies(at with { Y = box.High.Y + .6f });
        }
    }
}
