using Battlefield.Forces;
using Content.Armies;

namespace Battlefield.Scenes;

/// <summary>
/// The people on a stronghold's decks. They draw their bows when it shoots, and each arrow starts from one of the bows. They can't be
/// hurt, but fall with the walls.
/// </summary>
[OnlyOne]
[Requires(typeof(RangedCombatBehaviour))]
public sealed class DeckCrew : Component
{
    /// <summary>Seconds from the beginning of a volley until its first and its last archer shoot.</summary>
    private const float FirstShotSeconds = .12f, LastShotSeconds = .5f;

    /// <summary>Seconds for one whole movement of an archer, and seconds after the last shot for which the crew still stands ready.</summary>
    private const float AttackPeriod = 1.5f, ReadySeconds = .1f;

    /// <summary>Metres from an archer's feet to his bow, and the force with which falling walls throw him.</summary>
    private const float BowHeight = 1.5f, ThrowForce = 4.5f;

    /// <summary>
    /// Metres from the deck's middle within which a new missile counts as shot by this crew. The rule also works on machines that only
    /// watch the battle.
    /// </summary>
    private const float ShotRadius = 1.6f;

    private readonly List<(Transform Post, FighterView Figure)> crew = [];
    private RangedCombatBehaviour shooter = null!;
    private BattleArena? arena;
    private IReadOnlyList<Vector3> posts = [];
    private FighterKind kind;
    private double idleFrom;
    private int nextShooter;

    /// <summary>Puts this many people on the decks, as far as there are places.</summary>
    public void SetCrew(FighterKind who, Banner banner, IReadOnlyList<Vector3> places, int count)
    {
        if (places != posts || who != kind) Relieve();
        (posts, kind) = (places, who);
        while (crew.Count > Math.Min(count, places.Count))
        {
            Remove(crew[^1]);
            crew.RemoveAt(crew.Count - 1);
        }
        while (crew.Count < Math.Min(count, places.Count)) crew.Add(Enlist(places[crew.Count], banner));
        foreach (var (_, figure) in crew)
            if (figure.Banner != banner) figure.Banner = banner;
    }

    /// <summary>Lets the crew fall with the walls.</summary>
    public void Fall()
    {
        foreach (var (post, figure) in crew)
        {
            figure.Die(post.Position - Transform.Position, ThrowForce);
            post.Owner.Destroy();
        }
        crew.Clear();
    }

    /// <summary>Lets the crew sink with walls that make way for new ones, and vanish with them.</summary>
    public void Sink(Transform walls)
    {
        foreach (var (post, _) in crew) post.SetParent(walls);
        crew.Clear();
    }

    protected override void OnStart()
    {
        (shooter, arena) = (Get<RangedCombatBehaviour>()!, BattleArena.Of(this));
        shooter.VolleyBegun += DrawBows;
        if (arena != null) arena.Shot += StartAtBow;
    }

    protected override void OnUpdate()
    {
        if (idleFrom == 0 || Clock.Now < idleFrom) return;
        idleFrom = 0;
        foreach (var (_, figure) in crew) figure.Rest();
    }

    protected override void OnDestroy()
    {
        if (shooter != null) shooter.VolleyBegun -= DrawBows;
        if (arena != null) arena.Shot -= StartAtBow;
    }

    private (Transform, FighterView) Enlist(Vector3 at, Banner banner)
    {
        var post = new SceneObject("Post", Transform).Transform;
        post.PlaceLocally(at, Rotations.Look(at with { Y = 0 }));
        return (post, ArmyView.Of(this).Enlist(kind, post, banner, onDeck: true));
    }

    private void Relieve()
    {
        foreach (var man in crew) Remove(man);
        crew.Clear();
    }

    private static void Remove((Transform Post, FighterView Figure) man)
    {
        man.Figure.Leave();
        man.Post.Owner.Destroy();
    }

    private void DrawBows(CombatTargetComponent target)
    {
        for (var i = 0; i < crew.Count; i++)
        {
            var (post, figure) = crew[i];
            post.Rotation = Rotations.Look((target.Position - post.Position) with { Y = 0 });
            figure.Attack(AttackPeriod, float.Lerp(FirstShotSeconds, LastShotSeconds, (i + .5f) / crew.Count));
        }
        idleFrom = Clock.Now + LastShotSeconds + ReadySeconds;
    }

    private void StartAtBow(Projectile shot)
    {
        if (crew.Count == 0 || Vector3.Distance(shot.Transform.Position, Get<ShotStats>()!.ProjectileSpawnPosition) > ShotRadius) return;
        if (shot.Get<MissileFigure>() is not { } missile) return;
        nextShooter = (nextShooter + 1) % crew.Count;
        missile.From = crew[nextShooter].Post.Position + new Vector3(0, BowHeight, 0);
    }
}
