using System.Numerics;
using Content.Armies.Effects;
using Content.Armies.Figures;
using Content.Armies.Films;
using Content.Lights;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies;

/// <summary>
/// Everybody who fights in one battle, as one sees them: their bodies, health, arrows, blood and torches, in some twenty draws for
/// three hundred. It knows no rules. Whoever fights enlists with the object that he is; his body walks where that goes and does
/// what its <see cref="FilmedFighter"/> is told.
/// </summary>
[OnlyOne]
[Order(200)]
public sealed class Army : Component
{
    /// <summary>When a blow lands or an arrow leaves, as a share of the time from one attack to the next.</summary>
    public const float Lands = Acts.Lands;

    private static Task<Reel[]>? filming;

    private readonly List<FilmedFighter> fighters = [];
    private readonly Dice dice = new(17);
    private Ranks ranks = null!;
    private Torches torches = null!;

    /// <summary>Whether the battle has ended: then people go on by real time, however long the game stands still.</summary>
    public bool IsOver { get; private set; }

    /// <summary>How high the ground lies, by x and z: drops fall on it and stains lie there. Without it they keep to whoever bleeds.</summary>
    public Func<float, float, float>? Ground { get; set; }

    /// <summary>Whether several villages fight here, so that everybody's side must be told from afar and by night.</summary>
    public bool TellsSides { get; set; }

    /// <summary>How many are still alive.</summary>
    public int Count { get; private set; }

    /// <summary>How many bodies the last picture showed in each degree of detail, the finest first.</summary>
    public IReadOnlyList<int> Census => ranks.Census;

    /// <summary>Bars of whatever else has health: they cost no further draw.</summary>
    public HealthBars Bars
    {
        get
        {
            Open();
            return field;
        }

        private set;
    }

    = null!;

    /// <summary>All bodies, those included that lie on the ground.</summary>
    internal List<FilmedFighter> Fighters => fighters;

    internal Reel[] Reels { get; private set; } = [];

    internal Flurry Flurry { get; private set; } = null!;

    internal Stains Stains { get; private set; } = null!;

    /// <summary>The box around everybody.</summary>
    internal Bounds Around { get; private set; }

    /// <summary>The battle's own seconds, and how many the last picture took.</summary>
    internal double Now { get; private set; }

    internal float Passed => IsOver ? MathF.Min(Clock.RealDelta, .05f) : Clock.Delta;

    /// <summary>
    /// Films all bodies on other threads, once for all battles. Begin it while the player still looks at the map; a battle that opens
    /// earlier waits for the rest.
    /// </summary>
    public static Task Film() => filming ??= Task.Run(static () => Studio.Shoot(Cast.All));

    /// <summary>The one of somebody's scene.</summary>
    public static Army Of(Component who)
    {
        foreach (var army in Find.All<Army>(includeInactive: true))
            if (army.Owner.Scene == who.Owner.Scene) return army;
        throw new InvalidOperationException($"\"{who.Name}\" stands where no army is shown.");
    }

    /// <param name="body">Where he is and the way he faces, for as long as he lives. When it is destroyed he has gone in at a door.</param>
    /// <param name="mutation">A boss's, in the order of the game's table.</param>
    /// <param name="onDeck">Whether he stands on a stronghold's decks, where nobody meets him.</param>
    public FilmedFighter Enlist(Kind kind, Transform body, Banner banner, int? mutation = null, bool onDeck = false)
    {
        Open();
        FilmedFighter fighter = new(this, kind, Cast.Pick(kind, dice), body, dice) { Banner = banner, Mutation = mutation, IsOnDeck = onDeck };
        fighters.Add(fighter);
        return fighter;
    }

    /// <summary>Ends the battle: everybody lowers his weapon.</summary>
    public void End()
    {
        IsOver = true;
        foreach (var fighter in fighters) fighter.Rest();
    }

    /// <summary>Has people cheer for so long, one after another and as soon as they stand.</summary>
    public void Cheer(Predicate<FilmedFighter> who, float seconds)
    {
        foreach (var fighter in fighters)
            if (fighter.IsAlive && who(fighter)) fighter.Cheer(seconds);
    }

    /// <summary>Shows where a weapon meets a wall.</summary>
    /// <param name="way">The way that it went.</param>
    public void Chip(Vector3 at, Vector3 way) => Flurry.Chip(at, way);

    /// <summary>Shows something that flies, with a trail, for as long as the object exists that moves it.</summary>
    /// <param name="from">From where it is seen to come; it then joins the way of the object.</param>
    public void Track(Transform missile, MissileKind kind, Vector3? from = null) => Flurry.Track(missile, kind, from);

    protected override void OnCreate() => Open();

    /// <summary>While a scene is being built people enlist before anything in it is created.</summary>
    private void Open()
    {
        if (Reels.Length > 0) return;
        Film();
        Reels = filming!.GetAwaiter().GetResult();
        ranks = new(Reels, Transform);
        torches = new SceneObject("Torches", Transform).Add<Torches>();
        Stains = new SceneObject("Stains", Transform).Add<Stains>();
        Flurry = new SceneObject("Flurry", Transform).Add<Flurry>();
        Bars = new SceneObject("Health bars", Transform).Add<HealthBars>();
        (Stains.Army, Flurry.Army, Bars.Army) = (this, this, this);
    }

    protected override void OnLateUpdate()
    {
        var seconds = Passed;
        Now += seconds;
        (Count, Around) = (0, default);
        for (var i = fighters.Count - 1; i >= 0; i--)
        {
            var fighter = fighters[i];
            if (fighter.Advance(seconds))
            {
                Around = Around == default ? new(fighter.Place, fighter.Place) : Around.With(fighter.Place);
                if (fighter.IsAlive) Count++;
                continue;
            }
            fighters[i] = fighters[^1];
            fighters.RemoveAt(fighters.Count - 1);
        }
        Around = Around.Grown(8);
        if (Camera.Main.OrNull() is { } camera) Show(camera);
    }

    private void Show(Camera camera)
    {
        torches.Clear();
        ranks.Begin(camera);
        foreach (var fighter in fighters)
        {
            fighter.Show(ranks);
            if (LocalLightField.Night > .01f && fighter.CarriesTorch) torches.Add(fighter.Hand, fighter.Luck);
        }
        ranks.End();
    }
}
