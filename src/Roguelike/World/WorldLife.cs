using System.Diagnostics;
using Content.Places;
using Content.Shaders;

namespace Roguelike.World;

/// <summary>The living world of a scene: its plants, breakable things, birds and mist.</summary>
[Order(150)]
public sealed partial class WorldLife : Component
{
    /// <summary>Seconds after which the list of walkers is made anew.</summary>
    private const float RefreshSeconds = .5f;

    /// <summary>Metres from the camera to the place that is looked at.</summary>
    private const float FocusAhead = 6;

    /// <summary>Metres before that place at which the shadows of a high flock begin to cross the ground.</summary>
    private const float FlockLead = 24;

    /// <summary>
    /// Width of the way to the hero that is cleared between the walls of a gorge, in relation to the usual one. They stand beside him all
    /// the way, and hide no fight.
    /// </summary>
    private const float GorgeClearing = .55f;

    private static readonly PropertyId ViewTarget = "_RLViewTarget";

    private static WorldLife? instance;

    private readonly List<CharacterBody> characters = [];
    private readonly Dice flockRng = new(4401);
    private double nextRefresh, nextFlock = 6;
    private Eased clearing = 1;

    /// <summary>Called when an arena has been built. Brings its plants to life, and sets out its props.</summary>
    public static void OnArenaBuilt(int wave, ArenaMap? map, Transform? centre, float radius, Vector3 entrance, Transform? root)
    {
        if (instance == null) return;
        var started = Stopwatch.GetTimestamp();
        if (root != null) FoliageMotion.Adopt(root.Owner);
        FelledTree.RestoreAll();
        FoliageMotion.Refresh(centre != null ? centre.Position : default);
        var adopted = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
        instance.BuildBreakables(wave, map, centre, radius, entrance);
        if (root != null) OcclusionDither.Collect(root);
        Log.Info(
            $"[WorldLife] arena hook: adopt {adopted:0.0} ms, "
            + $"breakables {Stopwatch.GetElapsedTime(started).TotalMilliseconds - adopted:0.0} ms");
    }

    protected override void OnCreate()
    {
        instance = this;
        ShaderGlobals.SetKeyword("RL_FEW_PUSHERS", Platform.Current.IsMobile);
        FoliageMotion.Reset(SharedMaterials.SwayingPlant, SharedMaterials.SwayingTree, ContentShaders.Find("Valley/Flower"));
        OcclusionDither.Reset();
        AmbientLife.Init(Transform, Shader.Find("Particles/Additive"), Shader.Find("Particles/Alpha"), Shader.Find("Particles/Multiply"));
        WorldImpacts.Reset();
        Breakable.Reset(SharedMaterials.Wood, SharedMaterials.Clay);
    }

    protected override void OnStart()
    {
        var adopted = FoliageMotion.Adopt(null);
        Kindle();
        PlaceButterflies();
        OcclusionDither.Collect(null);
        foreach (var pond in Find.All<MeshRenderer>(includeInactive: true))
            if (pond.Name == "BogPond" && pond.Transform.Parent != null)
                AmbientLife.AddBogLife(pond.Transform.Position, MathF.Min(pond.Transform.Scale.X, pond.Transform.Scale.Z) / 2, pond.Transform.Parent);
        Log.Info(
            $"[WorldLife] foliage adopted {adopted} renderers ({FoliageMotion.Trees.Count} trees, {FoliageMotion.LowPlants.Count} low plants), "
            + $"{AmbientLife.EmberSystems} ember systems, {AmbientLife.ButterflySwarms} butterfly swarms, {AmbientLife.BogSystems} bog-life systems, "
            + $"{Blockers.Count} static blockers");
    }

    protected override void OnLateUpdate()
    {
        if (Clock.RealNow >= nextRefresh)
        {
            nextRefresh = Clock.RealNow + RefreshSeconds;
            characters.Clear();
            characters.AddRange(SceneQuery.All<CharacterBody>());
            FoliageMotion.Prune();
        }
        var camera = Camera.Main;
        var focus = camera != null ? camera.Transform.Position + FocusAhead * camera.Transform.Forward : default;
        FoliageMotion.Tick(characters, focus);
        if (camera != null && Clock.SceneNow >= nextFlock)
        {
            nextFlock = Clock.SceneNow + 14 + 10 * flockRng.Next();
            AmbientLife.OverheadFlock(focus, FlockLead);
        }
        AmbientLife.Follow(focus, FoliageMotion.Wind);
        ShaderGlobals.Set(ViewTarget, HeroViewTarget(camera));
        AmbientLife.CastBirdShadows();
        WorldImpacts.Tick(characters);
    }

    protected override void OnDestroy()
    {
        if (instance != this) return;
        instance = null;
        OcclusionDither.Stop();
        FoliageMotion.Stop();
        ShaderGlobals.Set(ViewTarget, Vector4.Zero);
    }

    /// <summary>Whether a thing, or any that holds it, has this name.</summary>
    private static bool IsUnder(Transform? thing, string name)
    {
        for (var at = thing; at != null; at = at.Parent)
            if (at.Name == name) return true;
        return false;
    }

    /// <summary>
    /// Returns the heart of the hero whom the camera follows, since nothing may hide him, and how wide the way to him is cleared; zeros if
    /// it follows none. On a guest's machine the hero is there, but his controller is disabled.
    /// </summary>
    private Vector4 HeroViewTarget(Camera? camera)
    {
        if (camera == null || camera.Get<ThirdPersonCamera>().OrNull() is not { Enabled: true, Target: var hero } || hero == null
            || !hero.Owner.Active) return default;
        clearing.Follow(ArenaPassage.IsInAny(hero.Transform.Position) ? GorgeClearing : 1, .2f, Clock.Delta);
        return new(hero.Transform.Position + Vector3.UnitY, clearing);
    }
}
