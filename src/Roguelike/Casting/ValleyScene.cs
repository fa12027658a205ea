using Content.Places;
using Content.Shaders;

namespace Roguelike.Casting;

/// <summary>The place where every run begins, with all that a run needs.</summary>
public static class ValleyScene
{
    public const string Name = "RoguelikeValley";

    private const float FenceRadius = 27.5f;

    private const int FenceWalls = 96;

    private static readonly (Vector3 Offset, float Flank)[] Followers =
        [(new(-2.2f, 0, -2.2f), -70), (new(2.2f, 0, -2.2f), 0), (new(0, 0, -3.2f), 70)];

    public static void Register()
    {
        Game.Register(Name, Build);
        Figures.Prepare();
        Valleys.Prepare();
        Sounds.Prepare();
    }

    private static void Build(Scene scene)
    {
        ContentShaders.Load();
        var arena = new SceneObject("Arena").Transform;
        Valleys.Moor.Build(arena);
        Weather.Apply(Theme.Moor, new SceneObject("Sun").Add<Light>());
        BuildWalls(arena, Valleys.Moor);
        foreach (var fire in Valleys.Moor.Fires) Fireside.Brazier.Spawn(fire, Quaternion.Identity, arena);

        SceneObject view = new("Main Camera") { Tag = Camera.MainTag };
        view.Add<Camera>().FieldOfView = 55;
        view.Add<AudioListener>();
        view.Add<ThirdPersonCamera>();
        new SceneObject("JuiceKit").Add<JuiceKit>();
        new SceneObject("WorldLife").Add<WorldLife>();

        var hero = Troupe.Hero.Spawn(new(0, 0, -6), Quaternion.Identity).Get<PlayerController>()!;
        for (var i = 0; i < Followers.Length; i++)
        {
            var (offset, flank) = Followers[i];
            var ally = Troupe.Kinsman.Spawn(hero.Transform.Position + offset, Quaternion.Identity);
            ally.Name = $"Ally_{i + 1}";
            ally.Get<AllyFollower>()!.Initialize(hero, offset, flank);
        }
        var waves = new SceneObject("Waves").Add<WaveManager>();
        (waves.AllyPrefab, waves.ThrallPrefab, waves.SlingerPrefab) = (Troupe.Kinsman, Troupe.Thrall, Troupe.Slinger);
        (waves.UlmarPrefab, waves.PkharmatPrefab, waves.SeskaPrefab) = (Troupe.Giant, Troupe.Smith, Troupe.SwordGiant);
        (waves.ChestPrefab, waves.ArenaCenter, waves.Hero) = (Hoard.Chest, arena, hero);
        var run = new SceneObject("Run").Add<RoguelikeGameController>();
        (run.Hero, run.Waves) = (hero, waves);
    }

    /// <summary>The floor, the fence and whatever stands about.</summary>
    private static void BuildWalls(Transform arena, Valley valley)
    {
        var floor = new SceneObject("Ground", arena).Add<BoxCollider>();
        (floor.Size, floor.Centre) = (new(200, 2, 200), new(0, -1, 0));
        SceneObject fence = new("Palisade", arena);
        for (var i = 0; i < FenceWalls; i++)
        {
            SceneObject wall = new("Stakes", fence.Transform);
            var turn = Turns.About(Vector3.UnitY, 360f / FenceWalls * (i + .5f));
            wall.Transform.Place(Vector3.Transform(new(0, 1.5f, FenceRadius), turn), turn);
            wall.Add<BoxCollider>().Size = new(MathF.Tau * FenceRadius / FenceWalls + .1f, 4, .6f);
        }
        foreach (var post in valley.Posts)
        {
            if (post.AsVector3() is var foot && foot.Length() > FenceRadius) continue;
            SceneObject thing = new(post.W > .4f ? "Boulder" : "Trunk", arena);
            thing.Transform.Position = foot;
            var body = thing.Add<CapsuleCollider>();
            (body.Radius, body.Height, body.Centre) = (post.W, 4 + 2 * post.W, new(0, 2, 0));
        }
    }
}
