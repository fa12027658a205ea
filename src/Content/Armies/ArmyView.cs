using System.Numerics;
using Content.Armies.BakedPoses;
using Content.Armies.Effects;
using Content.Armies.Figures;
using Content.Lights;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies;

/// <summary>
/// Shows all fighters of a battle: their bodies, health, arrows, blood and torches, with about twenty draw calls for three hundred of
/// them. It knows no rules. The game enlists a fighter with the object that he is; his body walks where this object goes, and his
/// <see cref="FighterView"/> takes all other commands.
/// </summary>
[OnlyOne]
[Order(200)]
public sealed class ArmyView : Component
{
    /// <summary>Share of the time between two attacks after which a blow lands or an arrow leaves.</summary>
    public const float HitShare = AnimationScripts.HitShare;

    private static Task<BakedBody[]>? baking;

    private readonly List<FighterView> fighters = [];
    private readonly Dice dice = new(17);
    private ArmyRenderer renderer = null!;
    private Torches torches = null!;

    /// <summary>
    /// Returns the ground's height at x and z, where drops fall and stains lie. Without it they stay at the height of the fighter who
    /// bleeds.
    /// </summary>
    public Func<float, float, float>? Ground { get; set; }

    /// <summary>Whether several villages fight here, so that each fighter's side must be recognisable from afar and by night.</summary>
    public bool ShowsSides { get; set; }

    /// <summary>Returns the pace of the battle as a factor on game time; 0 while it stands still.</summary>
    public Func<float> Pace { get; set; } = static () => 1;

    /// <summary>Number of fighters alive.</summary>
    public int Count { get; private set; }

    /// <summary>Number of bodies that the last frame showed in each degree of detail, the finest first.</summary>
    public IReadOnlyList<int> Census => renderer.Census;

    /// <summary>All health bars. Those of camps and villages can be added, and cost no further draw call.</summary>
    public HealthBars Bars
    {
        get
        {
            Open();
            return field;
        }

        private set;
    } = null!;

    /// <summary>All fighters, with the dead who still lie on the ground.</summary>
    internal List<FighterView> Fighters => fighters;

    internal BakedBody[] BakedBodies { get; private set; } = [];

    internal CombatEffects Effects { get; private set; } = null!;

    internal Bloodstains Bloodstains { get; private set; } = null!;

    /// <summary>The box around all fighters.</summary>
    internal Bounds Around { get; private set; }

    /// <summary>Seconds since the battle began, without pauses.</summary>
    internal double Now { get; private set; }

    internal float Delta => Clock.Delta * Pace();

    /// <summary>
    /// Computes the poses of all bodies on other threads, once for all battles. Call it while the player still looks at the map: a
    /// battle that opens earlier waits for the rest.
    /// </summary>
    public static Task BakePoses() => baking ??= Task.Run(static () => PoseBaker.Bake(BattleBodies.All));

    /// <summary>Returns the army of the scene in which a component is.</summary>
    public static ArmyView Of(Component component)
    {
        foreach (var army in Find.All<ArmyView>(includeInactive: true))
            if (army.Owner.Scene == component.Owner.Scene) return army;
        throw new InvalidOperationException($"The scene of \"{component.Name}\" has no army to show it.");
    }

    /// <param name="body">
    /// The object that the fighter follows while he lives. If it is destroyed before he dies, he has gone in at a door.
    /// </param>
    /// <param name="mutation">Index of a boss's mutation in <see cref="Figures.Mutations.All"/>.</param>
    /// <param name="onDeck">Whether the fighter stands on a stronghold's decks, where no foe can reach him.</param>
    public FighterView Enlist(FighterKind kind, Transform body, Banner banner, int? mutation = null, bool onDeck = false)
    {
        Open();
        FighterView fighter = new(this, kind, BattleBodies.Pick(kind, dice), body, dice) { Banner = banner, Mutation = mutation, IsOnDeck = onDeck };
        fighters.Add(fighter);
        return fighter;
    }

    /// <summary>Shows where a weapon meets a wall.</summary>
    /// <param name="direction">The direction in which the weapon moved.</param>
    public void ShowWallHit(Vector3 at, Vector3 direction) => Effects.ShowWallHit(at, direction);

    /// <summary>Shows a missile with its trail for as long as the object exists that moves it.</summary>
    /// <param name="from">Where the missile becomes visible, if not at its object. It joins the object's path soon.</param>
    public void Track(Transform missile, MissileKind kind, Vector3? from = null) => Effects.Track(missile, kind, from);

    protected override void OnCreate() => Open();

    /// <summary>Creates all parts. Called early if fighters enlist while their scene is still being built.</summary>
    private void Open()
    {
        if (BakedBodies.Length > 0) return;
        BakePoses();
        BakedBodies = Game.Await(baking!);
        renderer = new(BakedBodies, Transform);
        torches = new SceneObject("Torches", Transform).Add<Torches>();
        Bloodstains = new SceneObject("Stains", Transform).Add<Bloodstains>();
        Effects = new SceneObject("Flurry", Transform).Add<CombatEffects>();
        Bars = new SceneObject("Health bars", Transform).Add<HealthBars>();
        Bloodstains.Army = this;
        Effects.Army = this;
        Bars.Army = this;
    }

    protected override void OnLateUpdate()
    {
        var seconds = Delta;
        Now += seconds;
        Count = 0;
        Around = default;
        for (var i = fighters.Count - 1; i >= 0; i--)
        {
            var fighter = fighters[i];
            if (fighter.Advance(seconds))
            {
                Around = Around == default ? new(fighter.Place, fighter.Place) : Around.With(fighter.Place);
                if (fighter.IsAlive) Count++;
                continue;
            }
            // The last fighter takes the place of one who is gone. Their order doesn't matter.
            fighters[i] = fighters[^1];
            fighters.RemoveAt(fighters.Count - 1);
        }
        // Leaves room for what is drawn around the fighters, such as health bars, blood and the arcs of blades.
        Around = Around.Grown(8);
        if (Camera.Main.OrNull() is { } camera) Show(camera);
    }

    private void Show(Camera camera)
    {
        torches.Clear();
        renderer.Begin(camera);
        foreach (var fighter in fighters)
        {
            fighter.Show(renderer);
            if (LocalLightField.Night > .01f && fighter.CarriesTorch) torches.Add(fighter.Hand, fighter.Height, fighter.Seed);
        }
        renderer.End();
    }
}
