using System.Numerics;
using Content.Armies;
using Content.Lights;
using Content.Strongholds.Fire;
using Content.Strongholds.Siege;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Towers;

/// <summary>
/// How a tower looks: its six levels with their weapons, whose it is, what it suffers, how it rises and falls. It knows no rules and
/// stands where its object does, its front against the z axis.
/// </summary>
[OnlyOne]
public sealed partial class TowerLook : Component
{
    /// <summary>From the ruin, 0, to the fifth level.</summary>
    public const int Levels = 6;

    private const float LampRadius = 19, LampBrightness = 2;

    /// <summary>How long a new level takes to rise, and how it shines when its last stone has come to lie.</summary>
    private const float Rises = 1.1f, Shines = .3f;

    private static readonly Colour Gold = new(1.3f, 1.1f, .78f);

    private static readonly Lazy<Model>[] Models = [.. Enumerable.Range(0, Levels).Select(static level =>
        new Lazy<Model>(() => new($"Tower_{level}", TowerWorks.Build(level))))];

    private readonly List<Weapon> weapons = [];
    private Structure? stands;
    private Transform? entrance, deck;
    private TowerFires? fires;
    private SceneObject? pieces;
    private Structure? before;
    private float began;

    /// <summary>How high it has been built. Told so, it stands there at once.</summary>
    public int Level
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (stands != null) Build();
        }
    }

    /// <summary>Whose colour its cloth wears.</summary>
    public Banner Banner
    {
        get;
        set
        {
            field = value;
            if (stands != null) stands.Banner = value;
        }
    }

    = Banner.Nobody;

    /// <summary>The share of its health that is left: below three quarters it smokes, below a half it burns, below a quarter fiercely.</summary>
    public float Health
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (stands != null) Suffer();
        }
    }

    = 1;

    /// <summary>What stands there now. Marks over its roof measure themselves by it.</summary>
    public SceneObject Model => Standing.Owner;

    /// <summary>The engines on its decks, the strongest last.</summary>
    public IReadOnlyList<Weapon> Weapons => Standing == null ? [] : weapons;

    /// <summary>Where its garrison stands, seen from its own place; nobody does while it still rises.</summary>
    public IReadOnlyList<Vector3> Posts => pieces != null ? [] : TowerWorks.Posts[Level];

    /// <summary>Before its door, where people go in.</summary>
    public Transform Entrance => entrance != null ? entrance : entrance = new SceneObject("Entrance", Transform).Transform;

    /// <summary>From where its arrows leave.</summary>
    public Transform Deck => deck != null ? deck : deck = new SceneObject("Deck", Transform).Transform;

    /// <summary>In metres.</summary>
    public float Height => TowerWorks.Highest[Level];

    /// <summary>Built when it is first needed: while a scene is being put up, others ask before anything in it is created.</summary>
    private Structure Standing
    {
        get
        {
            if (stands == null) Build();
            return stands!;
        }
    }

    /// <summary>Has the next level rise out of the dust of the building site, course upon course.</summary>
    public void Promote(int level)
    {
        if (before != null) before.Owner.Destroy();
        (before, stands) = (Standing, null);
        (Level, began) = (level, Clock.Now);
        Build();
        pieces = new("Pieces", Transform);
        var stone = Standing.Break(pieces.Transform);
        stone.Switch("RISES", true);
        stone.Set("_High", Height);
        stone.Set("_Takes", Rises);
        ShowWeapons(false);
        Dust.Puff(Transform.Position, 5.6f);
    }

    /// <summary>Its walls shine in a colour for a moment.</summary>
    public void Flash(Colour colour, float seconds) => Standing.Flash(colour, seconds);

    /// <summary>It falls with a blast that runs as far as it hurts. The ruin stands there at once, behind fire and dust.</summary>
    public void Collapse(float radius)
    {
        var (falling, high) = (Standing, Height);
        foreach (var weapon in weapons) weapon.Transform.SetParent(falling.Transform);
        weapons.Clear();
        stands = null;
        falling.Transform.SetParent(null);
        Downfall.Begin(falling, radius, high);
        (Level, Health) = (0, 1);
        Build();
    }

    protected override void OnCreate() => _ = Standing;

    protected override void OnUpdate()
    {
        if (pieces == null) return;
        var share = (Clock.Now - began) / Rises;
        // What stood there before is taken down behind the new walls.
        if (before != null) before.Transform.LocalPosition = new(0, -2 * share * Height, 0);
        if (share > .5f && before != null) before.Owner.Destroy();
        Standing.Transform.LocalScale = new(1, Math.Clamp(share, .05f, 1), 1);
        if (share < 1) return;
        pieces.Destroy();
        pieces = null;
        Standing.IsWhole = true;
        ShowWeapons(true);
        Flash(Gold, Shines);
        Dust.Puff(Transform.Position, 5);
    }

    private void ShowWeapons(bool shown)
    {
        foreach (var weapon in weapons)
            foreach (var part in weapon.Owner.GetAllInChildren<Renderer>()) part.Enabled = shown;
    }

    private void Build()
    {
        if (stands != null) stands.Owner.Destroy();
        foreach (var weapon in weapons) weapon.Owner.Destroy();
        weapons.Clear();
        if (pieces != null) pieces.Destroy();
        (fires, pieces) = (null, null);
        stands = Models[Level].Value.Stand(Transform);
        stands.Banner = Banner;
        if (Level > 0) stands.Light(new(default, LampRadius, LampBrightness, Transform.Position.X));
        foreach (var mount in TowerWorks.Mounts(Level))
        {
            SceneObject weapon = new("Mount", Transform);
            weapon.Transform.PlaceLocally(mount.At, Turns.About(Vector3.UnitY, 180 + mount.Turn));
            weapons.Add(mount.Kind == ArtilleryMechanism.Ballista ? weapon.Add<Ballista>() : weapon.Add<Trebuchet>());
            weapons[^1].Assemble();
        }
        Entrance.LocalPosition = TowerWorks.Entrances[Level];
        Deck.LocalPosition = TowerWorks.Smoking(Math.Max(Level, 1)).At;
        Suffer();
    }

    private void Suffer()
    {
        if (fires == null)
        {
            if (Health >= 1 || Level == 0) return;
            fires = stands!.Add<TowerFires>();
            var (at, wide) = TowerWorks.Smoking(Level);
            fires.Kindle(at, wide, TowerWorks.Burning(Level));
        }
        fires.Set(Health);
    }
}
