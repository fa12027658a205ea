using Content.Arenas;
using Content.Land;
using Content.Places;
using Content.Props;

namespace Roguelike.Scenes;

/// <summary>The scene in which every run begins, with all that a run needs.</summary>
public static class ValleyScene
{
    public const string Name = "RoguelikeValley";

    public static void Register()
    {
        Game.Register(Name, Build);
        Task.Run(PrepareTitle);
        Game.WhenShown(Prepare);
    }

    /// <summary>Makes all bodies, gear and sounds on all cores, and returns when they are there.</summary>
    public static void Prepare()
    {
        PrepareTitle();
        AllCores.Invoke(BodyMeshes.PrepareOthers, FightPreparations.Prepare);
        FightSounds.Prepare();
    }

    private static void PrepareTitle() =>
        AllCores.Invoke(ArenaShell.Prepare, BodyMeshes.PrepareHeroAndKin, SceneryTemplates.Prepare, MeadowGrass.Prepare, static () =>
        {
            if (Platform.Current.HasGraphics) StoneBronzeUiTheme.Prepare();
        });

    private static void Build(Scene scene)
    {
        var arena = new SceneObject("Arena").Transform;
        ArenaShell.Raise(arena);
        ArenaShell.SetMaskMatrix(arena);
        AddSurroundings(arena);

        SceneObject view = new("Main Camera") { Tag = Camera.MainTag };
        var camera = view.Add<Camera>();
        (camera.FieldOfView, camera.Far) = (55, Vista.FarPlane);
        view.Add<AudioListener>();
        view.Add<ThirdPersonCamera>();
        new SceneObject("JuiceKit").Add<JuiceKit>();
        DamagePopup.Clear();
        DamagePopup.Prewarm(16);
        new SceneObject("WorldLife").Add<WorldLife>();
        new SceneObject("ShaderWarmup").Add<ShaderWarmup>().Spawnables =
            [FighterTemplates.Thrall, FighterTemplates.Slinger, FighterTemplates.Giant, FighterTemplates.Smith,
                FighterTemplates.SwordGiant, HoardTemplates.Chest];
        BuildRoad(arena);
        if (Platform.Current.HasGraphics) HomeVillage.Build(null);
        Shader.DeferredVariants = LaterShaders.All;

        var hero = FighterTemplates.Hero.Spawn(new(0, 0, -6), Quaternion.Identity).Get<PlayerController>()!;
        for (var i = 0; i < RoguelikeNetworkManager.Followers.Count; i++)
        {
            var (offset, flank) = RoguelikeNetworkManager.Followers[i];
            var ally = FighterTemplates.Kinsman.Spawn(hero.Transform.Position + offset, Quaternion.Identity);
            ally.Name = $"Ally_{i + 1}";
            ally.Get<AllyFollower>()!.Initialize(hero, offset, flank);
        }
        var waves = new SceneObject("Waves").Add<WaveManager>();
        (waves.AllyTemplate, waves.ChestTemplate, waves.ArenaCenter, waves.Hero) = (FighterTemplates.Kinsman, HoardTemplates.Chest, arena, hero);
        var run = new SceneObject("Run").Add<RoguelikeGameController>();
        (run.Hero, run.Waves) = (hero, waves);
    }

    /// <summary>Adds the meadow, the fires, the mountains and the evening light of a moor.</summary>
    private static void AddSurroundings(Transform arena)
    {
        new SceneObject("MeadowGrass", arena).Add<MeadowGrass>().BogPools = arena.Child("BogPools")!.Owner;
        if (Platform.Current.HasGraphics) new SceneObject("Horizon", arena).Add<Horizon>();
        var braziers = new SceneObject("Braziers", arena).Transform;
        foreach (var fire in PropPositions.Braziers) FireTemplates.Brazier.Spawn(new(fire.X, 0, fire.Z), Quaternion.Identity, braziers);

        var moor = ArenaTheme.Get("moor");
        var sun = new SceneObject("Sun").Add<Light>();
        sun.IsSun = true;
        moor.PushShaderGlobals();
        Weather.Mix(moor, moor, 1, sun);
        RenderSettings.Sky = Weather.Sky(moor);
        ValueBlock tint = new();
        tint.Set("_LaidOut", 1f);
        foreach (var (name, colour) in new[] { ("Ground", moor.GroundTint), ("OuterPlain", moor.OuterTint) })
        {
            tint.Set("_Color", colour);
            arena.Child(name)!.Owner.Get<MeshRenderer>()!.Write(tint);
        }
    }

    /// <summary>Adds the fence, and the <see cref="ArenaMapDirector"/> that builds each wave's place inside it.</summary>
    private static void BuildRoad(Transform arena)
    {
        var fence = SceneObject.CreateInactive("Palisade", arena);
        fence.Add<ArenaPalisade>().Configure(Palisade.Radius, SharedMaterials.Timber, SharedMaterials.Timber);
        fence.SetActive(true);
        var host = SceneObject.CreateInactive("Arenas");
        var road = host.Add<ArenaMapDirector>();
        (road.ArenaCenter, road.MapAssets, road.GroundMask, road.PassageKit) =
            (arena, ArenaTexts.All, SharedMaterials.Ground.Texture, SceneryTemplates.Kit);
        (road.Rock, road.Trees, road.Stump, road.Watchtower) =
            (SceneryTemplates.Rock, SceneryTemplates.Trees, SceneryTemplates.Stump, SceneryTemplates.Watch);
        (road.Landmarks, road.Pyre) = (SceneryTemplates.Landmarks, FireTemplates.Pyre);
        host.SetActive(true);
    }
}
