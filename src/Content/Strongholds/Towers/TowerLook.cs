using System.Numerics;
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
public sealed class TowerLook : StrongholdLook
{
    /// <summary>From the ruin, 0, to the fifth level.</summary>
    public const int Levels = 6;

    private const float LampRadius = 19, LampBrightness = 2;

    /// <summary>How long a new level takes to rise, and how it shines when its last stone has come to lie.</summary>
    private const float Rises = 1.2f, Shines = .3f;

    private static readonly Colour Gold = new(1.18f, 1.02f, .76f);

    private static readonly Lazy<Model>[] Models = [.. Enumerable.Range(0, Levels).Select(static level =>
        new Lazy<Model>(() => new($"Tower_{level}", TowerWorks.Build(level))))];

    private readonly List<Weapon> weapons = [];
    private Transform? deck;
    private SceneObject? pieces;
    private Structure? before;
    private double began;

    /// <summary>How high it has been built. Told so, it stands there at once.</summary>
    public int Level
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!IsBuilt) return;
            Rebuild();
            Burn();
        }
    }

    /// <summary>The share of its health that is left: below three quarters it smokes, below a half it burns, below a quarter fiercely.</summary>
    public float Health
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsBuilt) Burn();
        }
    }

    = 1;

    /// <summary>The engines on its decks, the strongest last.</summary>
    public IReadOnlyList<Weapon> Weapons
    {
        get
        {
            _ = Standing;
            return weapons;
        }
    }

    /// <summary>Where its garrison stands, seen from its own place; nobody does while it still rises.</summary>
    public IReadOnlyList<Vector3> Posts => pieces != null ? [] : TowerWorks.Posts[Level];

    /// <summary>From where its arrows leave.</summary>
    public Transform Deck => deck != null ? deck : deck = new SceneObject("Deck", Transform).Transform;

    /// <summary>In metres.</summary>
    public float Height => TowerWorks.Highest[Level];

    /// <summary>Has the next level rise out of the dust of the building site, course upon course.</summary>
    public void Promote(int level)
    {
        if (before != null) before.Owner.Destroy();
        before = Release();
        before.Owner.Destroy(Rises / 2);
        (Level, began) = (level, Clock.Now);
        Rebuild();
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
        var (falling, high) = (Release(), Height);
        foreach (var weapon in weapons) weapon.Transform.SetParent(falling.Transform);
        weapons.Clear();
        falling.Transform.SetParent(null);
        Downfall.Begin(falling, radius, high);
        (Level, Health) = (0, 1);
        Rebuild();
    }

    protected override void OnUpdate()
    {
        if (pieces == null) return;
        var share = (float)(Clock.Now - began) / Rises;
        // What stood there before is taken down behind the new walls.
        if (before != null) before.Transform.LocalPosition = new(0, -2 * share * Height, 0);
        Standing.Transform.LocalScale = new(1, Math.Clamp(share, .05f, 1), 1);
        if (share < 1) return;
        // It would still be seen in this frame, and flicker through the walls.
        pieces.SetActive(false);
        pieces.Destroy();
        pieces = null;
        Standing.IsWhole = true;
        ShowWeapons(true);
        Flash(Gold, Shines);
        Dust.Puff(Transform.Position, 2.8f + .45f * Level);
    }

    private void ShowWeapons(bool shown)
    {
        foreach (var weapon in weapons)
            foreach (var part in weapon.Owner.GetAllInChildren<Renderer>()) part.Enabled = shown;
    }

    private protected override Structure Build()
    {
        foreach (var weapon in weapons) weapon.Owner.Destroy();
        weapons.Clear();
        if (pieces != null) pieces.Destroy();
        pieces = null;
        var built = Models[Level].Value.Stand(Transform);
        if (Level > 0) built.Light(new(default, LampRadius, LampBrightness, Transform.Position.X));
        foreach (var mount in TowerWorks.Mounts(Level))
        {
            SceneObject weapon = new("Mount", Transform);
            weapon.Transform.PlaceLocally(mount.At, Turns.About(Vector3.UnitY, 180 + mount.Turn));
            weapons.Add(mount.Kind == ArtilleryMechanism.Ballista ? weapon.Add<Ballista>() : weapon.Add<Trebuchet>());
            weapons[^1].Assemble();
        }
        Deck.LocalPosition = TowerWorks.Smoking(Math.Max(Level, 1)).At;
        return built;
    }

    private void Burn()
    {
        if (Level == 0) return;
        var (at, wide) = TowerWorks.Smoking(Level);
        Suffer(Health, at, wide, () => TowerWorks.Burning(Level));
    }
}
