namespace Roguelike.Maps;

/// <summary>
/// Owns the seed of a run, decides where each wave is fought and builds that arena. A new arena is built far away in small steps and
/// then moved to its place; the ground, the palisade and the far land move along.
/// </summary>
[Order(900)]
public sealed partial class ArenaMapDirector : Component
{
    private const int MaxSeed = 0x400000;

    private readonly List<ArenaMap> maps = [];
    private ArenaPalisade? palisade;
    private Transform? shell, shellLife;
    private MeshRenderer? shellGround;

    public static int RunSeed { get; private set; }

    /// <summary>Seed for the next run instead of a random one; int.MinValue forces none.</summary>
    public static int ForcedRunSeed { get; set; } = int.MinValue;

    /// <summary>Name of the map for every wave that isn't fought on open ground, to try it out.</summary>
    public static string? ForcedMapName { get; set; }

    /// <summary>Name of the map for all waves, even for those on open ground.</summary>
    public static string? ArenaOverride { get; set; }

    /// <summary>The texts of the drawn maps, with their names.</summary>
    public IReadOnlyList<(string Name, string Text)> MapAssets { get; set; } = [];

    public Template? Rock { get; set; }

    public Template[] Trees { get; set; } = [];

    public Template? Stump { get; set; }

    /// <summary>Templates that replace the rocks and stumps on maps with stones of their own, by the map's name.</summary>
    public IReadOnlyDictionary<string, Template[]> Landmarks { get; set; } = new Dictionary<string, Template[]>();

    /// <summary>Template of the fire that burns where a map has embers.</summary>
    public Template? Pyre { get; set; }

    public Template? Watchtower { get; set; }

    public PassageKit PassageKit { get; set; } = new();

    /// <summary>The middle of the arena. Its root carries everything that moves along from arena to arena.</summary>
    public Transform? ArenaCenter { get; set; }

    public float CenterClearRadius { get; set; } = 7;

    public float ArenaRadius { get; set; } = 26;

    /// <summary>The mask of the ground before any path was worn into it.</summary>
    public Texture? GroundMask { get; set; }

    public ArenaMap? CurrentMap { get; private set; }

    /// <summary>Mouth of the passage by which the party came in.</summary>
    public Vector3 EntranceWorld { get; private set; }

    public Transform? ArenaRoot => current?.Root.OrNull()?.Transform;

    public Place ArenaFrame => current?.Frame ?? Place.Origin;

    public Vector3 HoardWorld => FromArena(current?.Hoard ?? ArenaReach.HoardSpot);

    public Vector3 Center => ArenaCenter != null ? ArenaCenter.Position : default;

    /// <summary>Moves a body at once, so that it collides with nothing on the way.</summary>
    public static void MoveBody(Component body, Vector3 position, Quaternion rotation)
    {
        var walker = body.Get<CharacterBody>();
        // A body that is already disabled, as in a leap, stays so.
        var wasEnabled = walker != null && walker.Enabled;
        if (wasEnabled) walker!.Enabled = false;
        // Guests would see the body on its way otherwise.
        if (body.Get<NetworkTransform>() is { } shared) shared.Teleport(position, rotation);
        else body.Transform.Place(position, rotation);
        if (wasEnabled) walker!.Enabled = true;
    }

    /// <summary>Sets the seed of the run and puts the party back to the start of the road.</summary>
    public void SetRunSeed(int seed)
    {
        RunSeed = seed;
        RouteTrail.Reset();
        Log.Info($"[ArenaMap] run seed {seed}");
    }

    public Vector3 FromArena(Vector3 local) => ArenaCenter != null ? ArenaCenter.PointToWorld(local) : local;

    public Vector3 ToArena(Vector3 world) => ArenaCenter != null ? ArenaCenter.PointToLocal(world) : world;

    public IReadOnlyList<int> ActiveRegions() => CurrentMap is { } map ? [.. map.SpawnRegions.Keys.Order()] : [];

    /// <summary>
    /// Picks a random place in one of the map's regions for foes, never close to the rim. Returns false if the map has no such region.
    /// </summary>
    public bool TryGetRegionSpawn(int region, out Vector3 point)
    {
        point = default;
        if (CurrentMap is not { } map || !map.SpawnRegions.TryGetValue(region, out var cells)) return false;
        var scatter = Chance.InDisc() * 1.4f;
        var local = map.CellToWorld(cells[Chance.Whole(0, cells.Count)], Vector3.Zero) + new Vector3(scatter.X, 0, scatter.Y);
        point = FromArena(local.ClampLength(ArenaRadius - 3));
        return true;
    }

    public bool IsOutsidePlayfield(Vector3 position) => Ground.Flat(ToArena(position)).Length() > ArenaRadius - PassageLayout.Rim;

    /// <summary>
    /// Brings foes who have got out of the arena back inside, unless they have followed a hero into a gorge. Returns how many there were.
    /// </summary>
    public int PullStraysInside()
    {
        if (RoguelikeNetworkManager.IsRemoteClient) return 0;
        var pulled = 0;
        foreach (var foe in SceneQuery.All<Foe>())
        {
            var target = foe.Self;
            if (target == null || !target.IsAlive || !IsOutsidePlayfield(target.Position) || ArenaPassage.IsInAny(target.Position)) continue;
            var inward = Ground.Heading(Center - target.Position, Vector3.UnitZ);
            var spot = Center - inward * (.45f * ArenaRadius);
            MoveBody(target, spot, Rotations.Look(inward));
            JuiceKit.SlamDust(spot, .9f);
            pulled++;
        }
        if (pulled > 0) Log.Info($"[ArenaMap] pulled {pulled} stray enemy/enemies back inside");
        return pulled;
    }

    protected override void OnCreate()
    {
        shell = ArenaCenter != null ? ArenaCenter.Root : null;
        var worldLife = Find.First<WorldLife>();
        if (worldLife != null && worldLife.Transform.Parent == null && worldLife.Transform != shell) shellLife = worldLife.Transform;
        ArenaVeil.Off();
        if (shell != null)
            shellGround = Array.Find(shell.Owner.GetAllInChildren<MeshRenderer>(includeInactive: true), static shown => shown.Name == "Ground");
        if (shellGround != null && GroundMask is not null) GroundRoads.Fit(shellGround, GroundMask);
        SetActiveByName("BogPools", active: false);
        SetActiveByName("GroveDressing", active: false);
        palisade = Find.First<ArenaPalisade>();
        foreach (var (name, text) in MapAssets)
            if (ArenaMap.Parse(name, text) is { } map) maps.Add(map);
    }

    protected override void OnStart()
    {
        if (ForcedRunSeed == int.MinValue && DeveloperSettings.Seed.Whole is { } asked) ForcedRunSeed = asked;
        SetRunSeed(ForcedRunSeed != int.MinValue ? ForcedRunSeed : Chance.Whole(0, MaxSeed));
        BuildForWave(1);
    }

    protected override void OnDestroy() => ArenaVeil.Off();
}
