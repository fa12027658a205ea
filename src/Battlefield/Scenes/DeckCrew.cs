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

    /// <summary>Metres from an archer's feet to his bow, and the force with which falling walls throw him.</summary>
    private const float Bow = 1.5f, Throw = 4.5f;

    /// <summary>
    /// Metres from the deck's middle within which a new missile counts as shot by this crew. The rule also works on machines that only
    /// watch the battle.
    /// </summary>
    private const float ShotRadius = 1.6f;

    private readonly List<(Transform Post, FighterView Figure)> men = [];
    private RangedCombatBehaviour shooter = null!;
    private BattleArena? arena;
    private IReadOnlyList<Vector3> posts = [];
    private FighterKind kind;
    private double idleFrom;
    private int next;

    /// <summary>Puts this many people on the decks, as far as there are places.</summary>
    public void SetCrew(FighterKind who, Banner banner, IReadOnlyList<Vector3> places, int count)
    {
        if (places != posts || who != kind) Relieve();
        (posts, kind) = (places, who);
        while (men.Count > Math.Min(count, places.Count))
        {
            Leave(men[^1]);
            men.RemoveAt(men.Count - 1);
        }
        while (men.Count < Math.Min(count, places.Count)) men.Add(Enlist(places[men.Count], banner));
        foreach (var (_, figure) in men)
            if (figure.Banner != banner) figure.Banner = banner;
    }

    /// <summary>Lets the crew fall with the walls.</summary>
    public void Fall()
    {
        foreach (var (post, figure) in men)
        {
            figure.Die(post.Position - Transform.Position, Throw);
            post.Owner.Destroy();
        }
        men.Clear();
    }

    protected override void OnStart()
    {
        (shooter, arena) = (Get<RangedCombatBehaviour>()!, BattleArena.Of(this));
        shooter.VolleyBegun += Draw;
        if (arena != null) arena.Shot += Release;
    }

    protected override void OnUpdate()
    {
        if (idleFrom == 0 || Clock.Now < idleFrom) return;
        idleFrom = 0;
        foreach (var (_, figure) in men) figure.Rest();
    }

    protected override void OnDestroy()
    {
        if (shooter != null) shooter.VolleyBegun -= Draw;
        if (arena != null) arena.Shot -= Release;
    }

    private (Transform, FighterView) Enlist(Vector3 at, Banner banner)
    {
        var post = new SceneObject("Post", Transform).Transform;
        post.PlaceLocally(at, Rotations.Look(at with { Y = 0 }));
        return (post, ArmyView.Of(this).Enlist(kind, post, banner, onDeck: true));
    }

    private void Relieve()
    {
        foreach (var man in men) Leave(man);
        men.Clear();
    }

    private static void Leave((Transform Post, FighterView Figure) man)
    {
        man.Figure.Leave();
        man.Post.Owner.Destroy();
    }

    private void Draw(CombatTargetComponent target)
    {
        for (var i = 0; i < men.Count; i++)
        {
            var (post, figure) = men[i];
            post.Rotation = Rotations.Look((target.Position - post.Position) with { Y = 0 });
            figure.Attack(1.5f, float.Lerp(FirstShotSeconds, LastShotSeconds, (i + .5f) / men.Count));
        }
        idleFrom = Clock.Now + LastShotSeconds + .1f;
    }

    private void Release(Projectile shot)
    {
        if (men.Count == 0 || Vector3.Distance(shot.Transform.Position, Get<ShotStats>()!.ProjectileSpawnPosition) > ShotRadius) return;
        if (shot.Get<MissileFigure>() is not { } missile) return;
        next = (next + 1) % men.Count;
        missile.From = men[next].Post.Position + new Vector3(0, Bow, 0);
    }
}
