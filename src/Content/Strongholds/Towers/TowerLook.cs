using System.Numerics;
using Content.Strongholds.Fire;
using Content.Strongholds.Siege;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Towers;

/// <summary>
/// Appearance of a tower: its levels with their weapons, its owner's colour, damage, and how it rises and falls. It knows no rules.
/// It stands at its object's place, and its front faces -z.
/// </summary>
[OnlyOne]
public sealed class TowerLook : StrongholdLook
{
    /// <summary>Radius in metres and brightness of the light around the tower's foot.</summary>
    private const float LampRadius = 19, LampBrightness = 2;

    /// <summary>Seconds that a new level takes to rise.</summary>
    private const float RiseSeconds = 1.2f;

    /// <summary>Seconds that a new level shines when it is finished.</summary>
    private const float ShineSeconds = .3f;

    private static readonly Colour Gold = new(1.18f, 1.02f, .76f);

    private static readonly Lazy<Model>[] Models = [.. Enumerable.Range(0, Levels).Select(static level =>
        new Lazy<Model>(() => new($"Tower_{level}", TowerModels.Build(level))))];

    private readonly List<SiegeWeapon> weapons = [];
    private Transform? deck;
    private SceneObject? pieces;
    private Structure? oldLevel;
    private double began;

    /// <summary>Number of levels, from the ruin, 0, to the highest.</summary>
    public static int Levels => TowerForm.All.Length;

    /// <summary>Level of the tower. A new value shows at once.</summary>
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

    /// <summary>
    /// Share of its health that is left. Below three quarters the tower smokes, below a half it burns, below a quarter fiercely.
    /// </summary>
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

    /// <summary>The weapons on its decks, the strongest last.</summary>
    public IReadOnlyList<SiegeWeapon> Weapons
    {
        get
        {
            _ = Standing;
            return weapons;
        }
    }

    /// <summary>Whether a new level is rising. Nobody can stand on its decks yet.</summary>
    public bool IsRising => pieces != null;

    /// <summary>Places of its garrison relative to the tower. There are none while a new level rises.</summary>
    public IReadOnlyList<Vector3> GuardPosts => IsRising ? [] : TowerForm.All[Level].GuardPosts;

    /// <summary>Place from which its arrows are shot.</summary>
    public Transform Deck
    {
        get
        {
            if (deck == null) deck = new SceneObject("Deck", Transform).Transform;
            return deck;
        }
    }

    /// <summary>Height of the tower, in metres.</summary>
    public float Height => TowerForm.All[Level].Height;

    /// <summary>Makes the models of all levels, whole and in pieces. It takes a while, and may be called from any thread.</summary>
    public static void Prepare()
    {
        foreach (var level in Models) _ = level.Value.Rubble;
    }

    /// <summary>Lets the next level rise out of the dust of the building site, course upon course.</summary>
    /// <returns>The walls of the old level, which sink with all that stands on their decks, and are soon gone.</returns>
    public Transform Promote(int level)
    {
        if (oldLevel != null) oldLevel.Owner.Destroy();
        oldLevel = ReleaseArmed();
        oldLevel.Owner.Destroy(RiseSeconds / 2);
        (Level, began) = (level, Clock.Now);
        Rebuild();
        pieces = new("Pieces", Transform);
        var stone = Standing.Break(pieces.Transform);
        stone.SetKeyword("RISES", true);
        stone.Set("_High", Height);
        stone.Set("_Takes", RiseSeconds);
        ShowWeapons(false);
        Dust.Puff(Transform.Position, 5.6f);
        Rise();
        return oldLevel.Transform;
    }

    /// <summary>Lets the walls shine in a colour for a moment.</summary>
    public void Flash(Colour colour, float seconds) => Standing.Flash(colour, seconds);

    /// <summary>Destroys the tower with a blast that causes damage up to the radius. The ruin is there at once, behind fire and dust.</summary>
    public void Collapse(float radius)
    {
        var (falling, height) = (ReleaseArmed(), Height);
        falling.Transform.SetParent(null);
        TowerCollapse.Begin(falling, radius, height);
        (Level, Health) = (0, 1);
        Rebuild();
    }

    /// <summary>Returns the metres along a ray to the tower's walls, cloth or weapons, or infinity if it meets none of them.</summary>
    public override float Hit(Ray ray) => weapons.SelectMany(static weapon => weapon.Owner.GetAllInChildren<MeshRenderer>())
        .Select(part => Hit(part.Mesh!, part.Transform, ray)).Append(base.Hit(ray)).Min();

    protected override void OnUpdate()
    {
        if (pieces != null) Rise();
    }

    /// <summary>Hands the current building over to the caller, with the weapons on its decks.</summary>
    private Structure ReleaseArmed()
    {
        var released = Release();
        foreach (var weapon in weapons) weapon.Transform.SetParent(released.Transform);
        weapons.Clear();
        return released;
    }

    private void Rise()
    {
        var progress = (float)(Clock.Now - began) / RiseSeconds;
        // The old level sinks behind the new walls.
        if (oldLevel != null) oldLevel.Transform.LocalPosition = new(0, -2 * progress * Height, 0);
        Standing.Transform.LocalScale = new(1, Math.Clamp(progress, .05f, 1), 1);
        if (progress < 1) return;
        pieces!.HideAndDestroy();
        pieces = null;
        Standing.IsWhole = true;
        ShowWeapons(true);
        Flash(Gold, ShineSeconds);
        Dust.Puff(Transform.Position, 2.8f + .45f * Level);
    }

    /// <summary>Shows or hides the weapons with their missiles, even those that are switched off because they have just been shot.</summary>
    private void ShowWeapons(bool shown)
    {
        foreach (var weapon in weapons)
            foreach (var part in weapon.Owner.GetAllInChildren<Renderer>(includeInactive: true)) part.Enabled = shown;
    }

    private protected override Structure Build()
    {
        foreach (var weapon in weapons) weapon.Owner.Destroy();
        weapons.Clear();
        if (pieces != null) pieces.Destroy();
        pieces = null;
        var built = Models[Level].Value.Spawn(Transform);
        if (Level > 0) built.Light(new(default, LampRadius, LampBrightness, Transform.Position.X));
        foreach (var mount in TowerForm.All[Level].Mounts)
        {
            SceneObject weapon = new("Mount", Transform);
            weapon.Transform.PlaceLocally(mount.At, Rotations.About(Vector3.UnitY, 180 + mount.Degrees));
            weapons.Add(mount.Kind == ArtilleryMechanism.Ballista ? weapon.Add<Ballista>() : weapon.Add<Trebuchet>());
            weapons[^1].Assemble();
        }
        Deck.LocalPosition = TowerModels.SmokePlace(Math.Max(Level, 1)).At;
        return built;
    }

    private void Burn()
    {
        if (Level == 0) return;
        var (at, radius) = TowerModels.SmokePlace(Level);
        ShowDamage(Health, at, radius, () => TowerModels.Burning(Level));
    }
}
