using Battlefield.Land.Form;
using Battlefield.Land.Maps;
using Battlefield.Sky;
using Content.Lights;
using Domain.World;
using Domain.World.Generation;

namespace Battlefield.Land;

/// <summary>
/// The land of a battle under its sky, and what rules, crowds and taps need to know about it. y is up; cell (0, 0) of the map has its
/// middle in (0, 0), x grows to the east and z to the north.
/// </summary>
public sealed class Battleground
{
    /// <summary>Metres along a cell's side.</summary>
    public const float CellSize = LandForm.Cell;

    /// <summary>Metres from the middle of a camp to its entrance.</summary>
    public const float CampMouthDistance = 6;

    private static (string Map, Task<Landscape> Land, Task<Scenery>? Scenery) latest = ("", null!, null);

    private readonly LandForm form;

    private Battleground(Scene scene, Landscape land, Task<Scenery>? scenery)
    {
        (Landscape, form) = (land, land.Form);
        (Map, WalkGround) = (form.Map, new(land.Ground));
        (Villages, Camps, Towers) = (Sites(static cell => cell.HasVillage), Sites(static cell => cell.HasEnemyCamp),
            Sites(static cell => cell is { HasVillage: false, HasEnemyCamp: false }));
        // These objects exist even if they stay empty, since all objects after them are identified by their place in the scene.
        var (ground, sky) = (scene.Add("Land"), scene.Add("Sky"));
        if (scenery is null) return;
        ground.Add<Arrival>().Scenery = (scenery, sky.Transform);
        var sun = new SceneObject("Sun", sky.Transform).Add<Light>();
        sun.IsSun = true;
        sky.Add<LocalLightField>();
        DayNight = sky.Add<DayNightPresentation>();
        (DayNight.Country, DayNight.Sun) = (land.Battle.Country, sun);
    }

    public TerrainMap Map { get; }

    /// <summary>Everything that grows and stands on the land.</summary>
    internal Landscape Landscape { get; }

    /// <summary>
    /// The ground on which people can walk: not through woods, field walls and water, nor where buildings stand or will stand.
    /// </summary>
    public WalkGround WalkGround { get; }

    /// <summary>Sites of the players' villages.</summary>
    public IReadOnlyList<BuildingSite> Villages { get; }

    public IReadOnlyList<BuildingSite> Camps { get; }

    /// <summary>The ruins that can become towers.</summary>
    public IReadOnlyList<BuildingSite> Towers { get; }

    /// <summary>The light of day and night, which follows the cycle that the match binds to it. Null if nothing is drawn.</summary>
    public DayNightPresentation? DayNight { get; }

    /// <summary>Starts to build a land on other threads, so that <see cref="Raise"/> finds it ready.</summary>
    public static void Prepare(string map)
    {
        if (latest.Map != map || latest.Land.IsFaulted) latest = (map, Task.Run(() => new Landscape(BattleMap.Get(map))), null);
        var land = latest.Land;
        if (Platform.Current.HasGraphics) latest.Scenery ??= Task.Run(async () => new Scenery(await land));
    }

    /// <summary>
    /// Returns a camp from which no way leads to the village, or null if there is none. The land is then ready for its battle.
    /// </summary>
    public static MapPoint? FindUnreachableCamp(string map)
    {
        // Metres around the entrance within which foes find a place to stand.
        const float SearchRadius = 12;
        Prepare(map);
        var land = Game.Await(latest.Land);
        var yards = land.Form.Yards.ToLookup(yard => land.Form.Map[yard.Cell.X, yard.Cell.Z].Marker);
        var home = yards[TerrainMarker.Village].First().At;
        foreach (var camp in yards[TerrainMarker.EnemyCamp])
            if (!land.Ground.TryNearest(MouthOf(camp), SearchRadius, out var start) || !land.Ground.HasWay(start, home)) return camp.Cell;
        return null;

        static Vector2 MouthOf(LevelGround yard)
        {
            var (sin, cos) = MathF.SinCos(yard.Turn * Angles.ToRadians);
            return yard.At - new Vector2(sin, cos) * CampMouthDistance;
        }
    }

    /// <summary>Puts a land with its sky into a scene. The latest land is kept, so that a battle which is played again opens at once.</summary>
    public static Battleground Raise(Scene scene, string map)
    {
        Prepare(map);
        return new(scene, Game.Await(latest.Land), Platform.Current.HasGraphics ? latest.Scenery : null);
    }

    /// <summary>Returns the height of the ground at a place, even beyond the map's edge.</summary>
    public float HeightAt(float x, float z) => form.HeightAt(x, z);

    /// <summary>Returns the point on the ground at a place.</summary>
    public Vector3 On(float x, float z) => form.On(x, z);

    /// <summary>Finds where a ray meets the ground.</summary>
    public bool TryHit(Vector3 origin, Vector3 direction, out Vector3 place) => form.TryHit(origin, direction, out place);

    private BuildingSite[] Sites(Predicate<TerrainCell> wanted) =>
    [
        .. form.Yards.Where(yard => wanted(Map[yard.Cell.X, yard.Cell.Z]))
            .Select(yard => new BuildingSite(yard.Cell, On(yard.At.X, yard.At.Y), yard.Turn, yard.Reach)),
    ];

    /// <summary>
    /// Puts the scenery into the scene when everything else is there. Until then it is still being made on other threads.
    /// </summary>
    [Order(int.MaxValue)]
    private sealed class Arrival : Component
    {
        public (Task<Scenery> Land, Transform Sky) Scenery { get; set; }

        protected override void OnStart()
        {
            var scenery = Game.Await(Scenery.Land);
            scenery.Raise(Transform);
            scenery.Air.Raise(Scenery.Sky);
        }
    }
}
